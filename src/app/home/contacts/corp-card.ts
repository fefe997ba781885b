import { Component, inject } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { callOutline, chatbubbleOutline, personAddOutline } from 'ionicons/icons';
import { NativeService } from '../../platform/native.service';
import { Facts } from '../../shared/cards/facts';
import { PageHeader } from '../../shared/pages/page-header';

const phone = '057186001000';

/** How a corporation's card looks; the server has no such cards yet. */
@Component({
  selector: 'app-card-detail',
  imports: [Facts, IonCard, IonContent, IonIcon, PageHeader],
  template: `
    <ion-header pageTitle="名片详情" />
    <ion-content>
      <ion-card><app-facts [rows]="facts" /></ion-card>
      <ion-card>
        <div class="tiles ion-padding-top" style="--columns: 3">
          @for (action of actions; track action.name) {
            <button (click)="action.run()">
              <ion-icon [icon]="action.icon" />
              <span>{{ action.name }}</span>
            </button>
          }
        </div>
      </ion-card>
    </ion-content>
  `,
})
export class CorpCard {
  private readonly native = inject(NativeService);
  private readonly nav = inject(NavController);

  protected readonly facts = [
    { label: '企业', value: '恒信金融设备服务有限公司' },
    { label: '姓名', value: '张敏' },
    { label: '电话', value: phone },
    { label: '企业邮箱', value: 'service@hengxin.example' },
    { label: '部门', value: '客户服务部' },
  ];
  protected readonly actions = [
    { name: '发信息', icon: chatbubbleOutline, run: () => (location.href = `sms:${phone}`) },
    { name: '打电话', icon: callOutline, run: () => this.native.callPhone(phone) },
    {
      name: '加好友',
      icon: personAddOutline,
      run: () => this.nav.navigateForward('/message/contact/new-friend/add-friend'),
    },
  ];
}
