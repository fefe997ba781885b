import { Component, inject } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { callOutline, chatbubbleOutline, personAddOutline } from 'ionicons/icons';
import { NativeService } from '../../platform/native.service';
import { PageHeader } from '../../shared/page-header';

/** How a corporation's card looks; the server has no such cards yet. */
const sample = {
  corpName: '恒信金融设备服务有限公司',
  userName: '张敏',
  phone: '057186001000',
  email: 'service@hengxin.example',
  department: '客户服务部',
};

@Component({
  selector: 'app-card-detail',
  imports: [IonCard, IonContent, IonIcon, PageHeader],
  template: `
    <ion-header pageTitle="名片详情" />
    <ion-content>
      <ion-card>
        <dl class="facts">
          @for (line of lines; track line.label) {
            <div>
              <dt>{{ line.label }}</dt>
              <dd>{{ line.value }}</dd>
            </div>
          }
        </dl>
      </ion-card>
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

  protected readonly lines = [
    { label: '企业', value: sample.corpName },
    { label: '姓名', value: sample.userName },
    { label: '电话', value: sample.phone },
    { label: '企业邮箱', value: sample.email },
    { label: '部门', value: sample.department },
  ];
  protected readonly actions = [
    {
      name: '发信息',
      icon: chatbubbleOutline,
      run: () => (location.href = `sms:${sample.phone}`),
    },
    { name: '打电话', icon: callOutline, run: () => this.native.callPhone(sample.phone) },
    {
      name: '加好友',
      icon: personAddOutline,
      run: () => this.nav.navigateForward('/message/contact/new-friend/add-friend'),
    },
  ];
}
