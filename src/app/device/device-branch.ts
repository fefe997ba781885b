import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { NavController } from '@ionic/angular/nav-controller';
import { arrowUpOutline, chevronDown, informationCircleOutline } from 'ionicons/icons';
import { MessageService } from '../core/pages/message.service';
import { once } from '../core/pages/once';
import { PageRecord } from '../core/records/page-record';
import { path, Server, type CallOptions } from '../core/server/server';
import type { Page } from '../core/server/server-reply';
import { StartupService } from '../core/session/startup.service';
import { UserService } from '../core/session/user.service';
import { QuickSearch } from '../shared/lists/quick-search';
import { RowsEnd } from '../shared/lists/rows-end';
import { PageHeader } from '../shared/pages/page-header';
import { RecordLoading } from '../shared/pages/record-loading';
import { above, atTop, branchQuery, found, inBranch, inCustomer, type Place } from './branch-tree';
import type { DemanderCustom, DeviceBranchQuery, DeviceBranchRecord } from './device-archive';

interface Rows {
  customers: readonly DemanderCustom[];
  branches: readonly DeviceBranchRecord[];
}

/** The sites of the corporation's customers, one level at a time. */
@Component({
  selector: 'app-device-device-branch',
  imports: [
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    PageHeader,
    QuickSearch,
    RecordLoading,
    RowsEnd,
  ],
  template: `
    <ion-header pageTitle="设备网点" />
    <ion-content>
      <app-quick-search hint="网点名称/联系人/电话/地址" (searched)="go(found($event))" />
      @let customers = rows.data()?.customers ?? [];
      @let branches = rows.data()?.branches ?? [];
      @if (parentNode() || customers.length || branches.length) {
        <ion-list inset>
          @if (parentNode(); as node) {
            <ion-item button class="node" [detail]="false" (click)="go(above(place()))">
              <ion-icon slot="start" [icon]="arrowUpOutline" />
              <ion-label>{{ node.name }}</ion-label>
            </ion-item>
          }
          @for (customer of customers; track customer.customId) {
            <ion-item button [detail]="false" (click)="go(inCustomer(place(), customer))">
              <ion-icon slot="start" [icon]="chevronDown" />
              <ion-label>{{ customer.customCorpName }}</ion-label>
            </ion-item>
          }
          @for (branch of branches.slice(0, end.reached()); track branch.branchId) {
            <!-- Two targets: the name opens the level below, the mark at the end the branch itself. -->
            <ion-item class="branch" [class.found]="place().text">
              <button type="button" (click)="openBranch(branch)">
                @if (!place().text) {
                  <ion-icon [icon]="chevronDown" />
                }
                {{ branch.branchName }}
              </button>
              <ion-button
                slot="end"
                fill="clear"
                [attr.aria-label]="branch.branchName + '详情'"
                (click)="openDetail(branch)"
              >
                <ion-icon slot="icon-only" [icon]="informationCircleOutline" />
              </ion-button>
            </ion-item>
          }
        </ion-list>
      }
      <app-rows-end #end [count]="branches.length" />
      <app-record-loading [record]="rows" />
    </ion-content>
  `,
  styles: `
    ion-item > ion-icon[slot='start'],
    button ion-icon {
      flex: none;
      width: 18px;
      margin-inline-end: var(--space-3);
      color: var(--text-muted);
      font-size: 18px;
    }

    ion-label {
      white-space: normal;
    }

    .node {
      --background: var(--state-service-tint);
      --border-width: 0;
      --inner-border-width: 0;
      font-weight: 600;
    }

    .node > ion-icon[slot='start'] {
      color: var(--ion-color-primary);
    }

    .branch {
      --padding-start: 46px;
      --inner-padding-end: var(--space-1);
    }

    .found {
      --padding-start: var(--space-4);
    }

    .branch button {
      flex: 1;
      display: flex;
      align-items: center;
      min-height: 48px;
      padding: 6px 0;
      background: none;
      color: inherit;
      font-size: inherit;
      line-height: 1.4;
      text-align: start;
    }

    .branch ion-button {
      width: 48px;
      min-height: 48px;
      margin: 0;
      font-size: 20px;
    }
  `,
})
export class DeviceBranchTree {
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly nav = inject(NavController);
  private readonly startup = inject(StartupService);
  private readonly userService = inject(UserService);

  protected readonly place = signal<Place>(atTop());
  protected readonly parentNode = computed(() => this.place().nodeRouterArray.at(-1));
  protected readonly rows = new PageRecord<Rows>((options) => this.loadRows(this.place(), options));
  /** The customers whose branches a search finds; every later query names them too. */
  private customOrCorpIdList?: (string | number)[];

  protected readonly above = above;
  protected readonly found = found;
  protected readonly inCustomer = inCustomer;
  protected readonly arrowUpOutline = arrowUpOutline;
  protected readonly chevronDown = chevronDown;
  protected readonly informationCircleOutline = informationCircleOutline;

  constructor() {
    void this.rows.open();
  }

  protected go(place: Place): void {
    this.place.set(place);
    void this.rows.open();
  }

  protected readonly openBranch = once(async (branch: DeviceBranchRecord) => {
    const place = this.place();
    const url = path`/api/wendro/device-branch/count/${branch.branchId}`;
    const reply = await this.server.get<number | null>(url, { busy: true });
    // On a slow line the user may have gone on.
    if (!reply || place !== this.place()) return;
    if (!reply.data) return this.messages.presentToast('无下级网点');
    const alone = this.rows.data()?.customers.at(0)?.customId;
    this.go(inBranch(place, branch, place.customId ?? alone));
  });

  protected openDetail({ branchId }: DeviceBranchRecord): void {
    void this.nav.navigateForward('/device/branch-detail', { queryParams: { branchId } });
  }

  /** At the top the customers; a lone one opens at once. */
  private async loadRows(place: Place, options: CallOptions): Promise<{ data: Rows } | undefined> {
    if (place.nodeRouterArray.length) return this.loadBranches(options, branchQuery(place));
    // The address names the corporation, and on a bad line it may not be known yet whether the user has one.
    if (!this.userService.corpId() && !(await this.startup.isComplete(options))) return undefined;
    const corpId = this.userService.corpId();
    if (!corpId) return { data: { customers: [], branches: [] } };

    const url = path`/api/wendro/demander-custom/custom/list/${corpId}`;
    const reply = await this.server.get<DemanderCustom[] | null>(url, options);
    if (!reply) return undefined;
    const listed = reply.data ?? [];
    if (place.isFound) {
      this.customOrCorpIdList = [corpId, ...listed.map(({ customId }) => customId)];
      return this.loadBranches(options, branchQuery(place));
    }
    // The corporation's name is missing when the server doesn't tell the user's corporations.
    const { corpName = '' } = this.userService.currentCorp();
    const own = { customId: 0, customCorp: corpId, customCorpName: corpName };
    const hasOwn = listed.some(({ customCorp }) => `${customCorp}` === corpId);
    const customers = hasOwn || (listed.length && !corpName) ? listed : [own, ...listed];
    if (customers.length > 1) return { data: { customers, branches: [] } };
    const [{ customId }] = customers;
    const query = { ...branchQuery(place), customId, upperBranchId: 0 };
    return this.loadBranches(options, query, customers);
  }

  private async loadBranches(
    options: CallOptions,
    query: DeviceBranchQuery,
    customers: readonly DemanderCustom[] = [],
  ): Promise<{ data: Rows } | undefined> {
    const { customOrCorpIdList } = this;
    const reply = await this.server.post<Page<DeviceBranchRecord> | null>(
      '/api/wendro/device-branch/custom/query',
      { ...query, customOrCorpIdList, pageNum: 1, pageSize: 20 },
      options,
    );
    return reply && { data: { customers, branches: reply.data?.list ?? [] } };
  }
}
