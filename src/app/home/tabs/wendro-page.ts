import { Component, computed, effect, inject, untracked } from '@angular/core';
import { Router } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { addCircleOutline } from 'ionicons/icons';
import { ChosenList } from '../../core/orders/chosen-list';
import { whileHere } from '../../core/pages/leave-page';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import type { Indicator } from '../../core/records/paged-list';
import { Access } from '../../core/session/access';
import { WendroRight } from '../../core/session/right-codes';
import { StartupService } from '../../core/session/startup.service';
import { UserService } from '../../core/session/user.service';
import { CaseService } from '../../ops/frame/case.service';
import { RepairService } from '../../ops/frame/repair.service';
import { Tiles, type Tile } from '../../shared/cards/tiles';
import { WendroService } from '../../work/wendro.service';
import { HomeCounts } from './home-counts';
import { tileGroups } from './tile-groups';
import { WorkCreation } from './work-creation';

/** The ways into the work, with the numbers of what waits behind them. */
@Component({
  selector: 'app-wendro',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonRefresher,
    IonRefresherContent,
    IonSpinner,
    IonTitle,
    IonToolbar,
    Tiles,
  ],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          @if (mayCreate()) {
            <ion-button aria-label="新建工单" (click)="creation.createWork($event)">
              <ion-icon slot="icon-only" [icon]="addCircleOutline" />
            </ion-button>
          }
        </ion-buttons>
        <ion-title>工作台</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <ion-refresher slot="fixed" (ionRefresh)="doRefresh($event)">
        <ion-refresher-content />
      </ion-refresher>
      @if (loading()) {
        <!-- What the user may do is still on its way. -->
        <ion-spinner name="lines" />
      }
      <app-tiles [groups]="groups()" [numbers]="numbers()" (opened)="open($event)" />
    </ion-content>
  `,
  styles: `
    ion-spinner {
      display: block;
      margin: var(--space-6) auto;
    }
  `,
})
export class WendroPage {
  private readonly access = inject(Access);
  private readonly userService = inject(UserService);
  private readonly wendro = inject(WendroService);
  private readonly chosenList = inject(ChosenList);
  private readonly caseService = inject(CaseService);
  private readonly repairService = inject(RepairService);
  private readonly counts = inject(HomeCounts);
  private readonly messages = inject(MessageService);
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);
  protected readonly creation = inject(WorkCreation);
  private readonly startup = inject(StartupService);
  protected readonly loading = this.startup.loading;
  protected readonly addCircleOutline = addCircleOutline;

  protected readonly mayCreate = computed(
    () => this.access.can(WendroRight.WORK_ADD) || this.userService.isKlIntegrating(),
  );

  protected readonly groups = computed(() =>
    tileGroups({
      integrating: this.userService.isKlIntegrating(),
      serviceProvider: this.userService.currentCorp().serviceProvider === 'Y',
    }),
  );
  protected readonly numbers = computed(() => ({
    work: this.wendro.workCount(),
    ...(this.userService.isKlIntegrating() && {
      repair: this.repairService.repairCount(),
      atmCase: this.caseService.caseCount(),
    }),
  }));

  constructor() {
    effect(() => {
      // Which numbers there are depends on the user's rights, which may come later.
      this.userService.isKlIntegrating();
      untracked(() => void this.counts.refresh());
    });
  }

  protected async doRefresh(pull: Indicator): Promise<void> {
    if (!(await this.counts.refresh())) this.messages.tellLost();
    await pull.target.complete();
  }

  protected readonly open = once(async ({ list, page }: Tile) => {
    if (!list) return void this.nav.navigateForward(page);
    // His rights say which list it is; without the corporation the server would find nothing.
    const isComplete = await whileHere(this.router, this.startup.isComplete());
    if (isComplete === undefined) return;
    if (!isComplete && !this.userService.currentCorp().corpId) return;
    const queryParams = { ...this.chosenList.getWorkRouter(list) };
    // Fees are entered for the platform's own orders alone.
    const grouped = this.userService.isKlIntegrating() && list !== 'workFee';
    const target = grouped ? '/wendro/menu-group' : '/wendro/work-list';
    void this.nav.navigateForward(target, { queryParams });
  });
}
