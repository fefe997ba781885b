import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Subject } from 'rxjs';
import { WorkSysType } from '../../core/orders/work-order';
import { pageInFront, whileHere, type NavigationInfo } from '../../core/pages/leave-page';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { Overlays } from '../../core/pages/overlays';
import type { PageQuery } from '../../core/pages/page-open';
import { loadAhead } from '../../core/records/load-ahead';
import { tryTwice } from '../../core/sending/delivery';
import { path, Server, type CallOptions } from '../../core/server/server';
import { UserService } from '../../core/session/user.service';
import { localDate } from '../../core/texts/utils';
import { ConfigItem } from '../config/config-items';
import { FinishNeeds } from '../finish/finish-needs';
import { WorkSelectorService } from '../pickers/work-selector.service';
import type { WorkDetail } from '../work-record';
import { WorkSteps } from '../work-steps';
import { timeText } from '../work-texts';
import { OpenWork } from './open-work';
import { isEngineer } from './work-context';

const transfer = '/api/wendro/work-transfer';
const attention = '/api/wendro/work-attention';

interface Checked {
  /** What the check is told beside the order's state. */
  about?: (work: WorkDetail) => PageQuery;
  query?: (work: WorkDetail) => PageQuery;
  load?: (workId: string) => Promise<unknown>;
}

/** Whatever the user can do with the order on the page. */
@Service({ autoProvided: false })
export class WorkActions {
  private readonly opened = inject(OpenWork);
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);
  private readonly userService = inject(UserService);
  private readonly selectors = inject(WorkSelectorService);
  private readonly steps = inject(WorkSteps);
  private readonly isHere = pageInFront();

  /** The property that has to be filled in first, by its label. */
  readonly missing = new Subject<string>();

  // The next step, on a screen of its own

  readonly dispatch = () =>
    this.go('/wendro/dispatch/to-dispatch', { demanderCorp: this.work().demanderCorp });
  readonly handle = this.checked('/wendro/handle/to-handle', {
    about: companyOf,
    query: companyOf,
  });
  readonly assignInfo = () => this.go('/wendro/assign/to-assign');
  readonly engineerCall = () => this.go('/wendro/confirm-call');
  readonly engineerServiceRemote = () => this.go('/wendro/finish/to-remote-finish');
  readonly localeServiceFinish = this.checked('/wendro/finish/to-locale-finish', {
    load: inject(FinishNeeds).load,
  });
  readonly editLocalFinish = () => this.go('/wendro/finish/edit-locale-finish');
  readonly supplementFiles = () => this.go('/wendro/finish/supplement-files');
  readonly editWorkFee = () => this.go('/wendro/finish/edit-work-fee');
  readonly evaluateWork = this.checked('/wendro/evaluate/make-evaluate', {
    query: ({ workTypeName, serviceCorp }) => ({ workTypeName, serviceCorp }),
  });

  readonly engineerGo = once(async () => {
    if (!(await this.opened.config.isThere())) return;
    const needsCall = this.opened.context().isOn(ConfigItem.WORK_REQUIRE_PHONE_CONFIRM);
    if (needsCall && !(await this.has('phoneConfirmTime', '请先电话确认！'))) return;
    if (!this.work().bookTimeEnd) return this.ask('预约时间', '预约时间不得为空！');
    return this.go('/wendro/set-out/to-set-out');
  });

  readonly engineerSign = once(async () => {
    // A helper may arrive before the engineer has set out.
    if (!(await this.has('goTime', '工程师出发后才能签到！'))) return;
    const work = this.work();
    const books = isEngineer(work, this.opened.context());
    if (books && work.workSysType === WorkSysType.MAINTAIN && !work.bookTimeEnd) {
      return this.ask('预约时间', '请先预约！');
    }
    return this.go('/wendro/sign/to-sign');
  });

  readonly claimWork = once(async () => {
    if (!(await this.opened.config.isThere())) return;
    const { workId, acceptAddress } = this.work();
    const { isOn } = this.opened.context();
    if (isOn(ConfigItem.CLAIM_REQUIRE_ADDRESS) && !acceptAddress) {
      return this.ask('接单地址', '未定位接单地址，请定位！');
    }
    const claim = { workId, address: acceptAddress };
    const userId = this.userService.userId();
    const isMine = this.steps.nowTrue(workId, ({ engineer }) => engineer === userId);
    if (!(await this.steps.take(workId, `${transfer}/engineer/claim`, claim, isMine))) return;
    // The user may have left meanwhile, or a notification have led the page to another order.
    if (!this.isHere() || workId !== this.opened.workId()) {
      return this.messages.presentToast('接单成功');
    }
    const queryParams = { workId, type: 'claim' };
    return this.nav.navigateForward('/wendro/work-success', { queryParams });
  });

  // On the page itself

  readonly addAttention = once(() => this.follow(true));
  readonly delAttention = once(() => this.follow(false));

  readonly openAddressSelector = once(async () => {
    const { workId, isSupplement } = this.work();
    const chosen = await this.selectors.createAddressSelector(isSupplement === 'Y');
    if (chosen) this.opened.change(workId, { acceptAddress: chosen.address });
  });

  readonly changeBookTime = once(async () => {
    const { workId, bookTimeEnd } = this.work();
    const { DateTimePicker } = await import('../../shared/rows/date-time-picker');
    const chosen = await this.overlays.openModal(
      DateTimePicker,
      { title: '预约时间', value: timeText(bookTimeEnd) },
      { cssClass: 'modal-center-box' },
    );
    if (!chosen) return;
    const time = localDate(chosen);
    this.opened.change(workId, { bookTimeEnd: time.getTime() });
    const reply = await this.steps.take(
      workId,
      '/api/wendro/work-booking/engineer/change',
      { workId, bookTimeEnd: time.toISOString() },
      this.steps.nowTrue(workId, (work) => work.bookTimeEnd === time.getTime()),
    );
    // The booking before still holds.
    if (!reply) return this.opened.change(workId, { bookTimeEnd });
    await this.messages.presentToast('预约时间修改成功！');
  });

  readonly selectTogetherEngineer = once(async () => {
    const { workId } = this.work();
    const togetherEngineerList = await this.selectors.createHelperSelector(this.work());
    if (!togetherEngineerList) return;
    const reply = await this.steps.take(
      workId,
      '/api/wendro/work-deal/update/togetherEngineers',
      { workId, togetherEngineerList },
      this.steps.nowTrue(
        workId,
        (now) => idsOf(now.togetherEngineerList) === idsOf(togetherEngineerList),
      ),
    );
    if (reply) this.opened.change(workId, { togetherEngineerList });
    await this.messages.presentToast(reply ? '修改成功！' : '修改失败');
  });

  readonly wareApplyAdd = () => this.go('/wms/ware-apply-add');
  readonly wareApplyList = () => this.go('/wms/ware-apply-list');
  readonly wareApplyNot = once(async () => {
    const { workId } = this.work();
    const url = path`/api/wms/ware-apply/no-apply/${workId}`;
    const isConfirmed = this.steps.nowTrue(workId, ({ wareConfirmTime }) => !!wareConfirmTime);
    const confirm = async (options: CallOptions) => {
      const reply = await this.server.get(url, options);
      return reply && (true as const);
    };
    if (await this.steps.take(workId, url, {}, isConfirmed, confirm)) {
      void this.messages.presentToast('无需物料确认成功！');
    }
    this.steps.changed();
  });
  readonly showWareReplaceList = once(async () => {
    const { workId } = this.work();
    const { WareReplaceList } = await import('../parts-fees/ware-replace-list');
    await this.overlays.openModal(WareReplaceList, { workId });
  });

  readonly workFeeDetail = () => this.go('/wendro/work-detail/work-fee');
  readonly serialDetail = (deviceId: string) =>
    this.nav.navigateForward('/device/device-detail', { queryParams: { deviceId } });

  /** `time`: which of several ways or arrivals the address belongs to. */
  viewAddress(title: string, address = '', time?: number): Promise<void> {
    const heading = time ? `第${time}次${title}` : title;
    return this.messages.presentMsg(heading, address || '无地址');
  }

  /** Actions are only offered while there is an order. */
  private work(): WorkDetail {
    const work = this.opened.work();
    if (!work) throw new Error('no order is open');
    return work;
  }

  /** Whether this has happened, as far as the page or else the server knows. If not, the user reads `missing`. */
  private async has(time: 'phoneConfirmTime' | 'goTime', missing: string): Promise<boolean> {
    if (this.work()[time]) return true;
    const renewed = this.messages.loadingWhile(this.opened.renew());
    if (!(await whileHere(this.router, renewed))) return false;
    if (!this.work()[time]) void this.messages.presentToast(missing);
    return !!this.work()[time];
  }

  private ask(label: string, message: string): Promise<void> {
    this.missing.next(label);
    return this.messages.presentToast(message);
  }

  private go(page: string, query: PageQuery = {}, info?: NavigationInfo) {
    const { workId } = this.work();
    return this.nav.navigateForward(page, { queryParams: { workId, ...query }, info });
  }

  /** Opens a screen if the order is still in the state that the page shows. `load`: see `loadedAhead`. */
  private checked(page: string, { about, query, load }: Checked) {
    return once(async () => {
      const work = this.work();
      const { workId, workStatus } = work;
      const body = { workId, workStatus, ...about?.(work) };
      const ask = (options: CallOptions) =>
        this.server.post(`${transfer}/work/check`, body, options);
      const check = this.messages.loadingWhile(tryTwice(ask, { tell: true }));
      const needs = load && loadAhead(load(workId));
      if (!(await whileHere(this.router, check))) return this.steps.changed();
      return this.go(page, query?.(work), await needs);
    });
  }

  private async follow(isAttention: boolean) {
    const { workId } = this.work();
    const corpId = this.userService.corpId();
    this.opened.change(workId, { isAttention });
    const isSet = this.steps.nowTrue(workId, (work) => !!work.isAttention === isAttention);
    const reply = await (isAttention
      ? this.steps.take(workId, `${attention}/add`, { workId, corpId, operateType: 'Y' }, isSet)
      : this.steps.take(workId, `${attention}/delWorkAttention`, { workId }, isSet));
    if (!reply) return this.opened.change(workId, { isAttention: !isAttention });
    void this.messages.presentToast(isAttention ? '工单关注成功' : '工单取消关注成功');
  }
}

function companyOf({ serviceCorp }: WorkDetail): PageQuery {
  return { serviceCorp };
}

function idsOf(helpers: WorkDetail['togetherEngineerList'] = []): string {
  return helpers
    .map(({ engineerId }) => engineerId)
    .sort()
    .join();
}
