import { Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCard } from '@ionic/angular/ion-card';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { createOutline } from 'ionicons/icons';
import { onPageOpen } from '../core/pages/page-open';
import { PageRecord } from '../core/records/page-record';
import { onTopic } from '../core/records/topics';
import { Access } from '../core/session/access';
import { UasRight } from '../core/session/right-codes';
import { UserService } from '../core/session/user.service';
import { FileImage } from '../shared/controls/file-image';
import { PageHeader } from '../shared/pages/page-header';
import { RecordLoading } from '../shared/pages/record-loading';
import { CorpTopics } from './corp-record';
import { CorpService } from './corp.service';
import { VerifyState } from './verify-state';

/** One corporation, as it is registered. */
@Component({
  selector: 'app-corp-info',
  imports: [
    FileImage,
    IonButton,
    IonCard,
    IonContent,
    IonIcon,
    PageHeader,
    RecordLoading,
    VerifyState,
  ],
  template: `
    <ion-header pageTitle="企业信息" />
    <ion-content>
      <app-record-loading [record]="corp" />
      @if (corp.data(); as corp) {
        <ion-card>
          <header>
            <h2>{{ corp.shortName }}</h2>
            @if (canEditCorp()) {
              <ion-button fill="clear" aria-label="编辑" (click)="editCorpInfo()">
                <ion-icon slot="icon-only" [icon]="createOutline" />
              </ion-button>
            }
          </header>
          <div class="corp">
            <img
              alt=""
              broken="assets/icon/my/corp/license-example.jpg"
              none="assets/icon/my/corp/no-logo.svg"
              [fileId]="corp.logoImg"
            />
            <div>
              <p class="name">{{ corp.corpName }}</p>
              <p>{{ corp.region }}</p>
              <hr />
              <p>{{ corp.address }}</p>
              <p>{{ corp.telephone }}</p>
            </div>
          </div>
          <app-verify-state [corp]="corp" />
        </ion-card>
      }
      <p class="hint">注：企业认证之前需先进行个人实名认证</p>
    </ion-content>
  `,
  styles: `
    header {
      display: flex;
      align-items: center;
      min-height: 48px;
      padding-inline: var(--space-4) var(--space-1);
    }

    h2 {
      flex: 1;
      margin: 0;
      font-size: var(--text-lg);
      font-weight: 600;
      overflow-wrap: anywhere;
    }

    .corp {
      display: grid;
      grid-template-columns: 72px minmax(0, 1fr);
      gap: var(--space-4);
      padding: 0 var(--space-4);
      line-height: 1.5;
    }

    img {
      width: 72px;
      height: 72px;
      border-radius: var(--radius-small);
      object-fit: cover;
    }

    p {
      margin: 0;
      color: var(--text-muted);
      overflow-wrap: anywhere;
      text-wrap: pretty;
    }

    .name {
      color: var(--ion-text-color);
    }

    hr {
      height: 1px;
      margin: var(--space-2) calc(-1 * var(--space-4)) var(--space-2) 0;
      background: var(--ion-border-color);
    }

    app-verify-state {
      padding: var(--space-1) var(--space-4) 14px;
    }

    .hint {
      margin: var(--space-3) var(--space-4);
      padding-inline: var(--space-3);
      font-size: var(--text-sm);
    }
  `,
})
export class CorpInfo {
  private readonly nav = inject(NavController);
  private readonly access = inject(Access);
  private readonly corpService = inject(CorpService);
  private readonly userService = inject(UserService);

  private corpId = '';
  protected readonly corp = new PageRecord((options) =>
    this.corpService.registry(this.corpId, options),
  );
  protected readonly createOutline = createOutline;

  /** Until it is verified, by who registered it, or with a right that holds in the current corporation. */
  protected readonly canEditCorp = computed(() => {
    const { corpId, regUserId, verify } = this.corp.data() ?? {};
    const isCurrent = corpId === this.userService.currentCorp().corpId;
    const mayChange = isCurrent && this.access.can(UasRight.CORP_REG_MOD);
    return verify === 0 && (mayChange || regUserId === this.userService.userInfo().userId);
  });

  constructor() {
    onPageOpen(({ corpId = '' }) => {
      this.corpId = corpId;
      void this.corp.open();
    });
    onTopic(CorpTopics.Info, () => this.corp.reload({ needed: true }));
  }

  protected editCorpInfo(): void {
    const { corpId } = this;
    void this.nav.navigateForward('/my/corp/edit-corp', { queryParams: { corpId } });
  }
}
