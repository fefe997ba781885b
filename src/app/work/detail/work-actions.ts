import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Subject } from 'rxjs';
import { MessageService } from '../../core/message.service';
import { once } from '../../core/once';
import { Overlays } from '../../core/overlays';
import type { PageQuery } from '../../core/page-open';
import { path, Server } from '../../core/server';
import { publish } from '../../core/topics';
import { UserService } from '../../core/user.service';
import { localDate } from '../../core/utils';
import { WorkSysType, WorkTopics } from '../../core/work-order';
import { ConfigItem } from '../config/config-items';
import { WorkSelectorService } from '../pickers/work-selector.service';
import { WendroService } from '../wendro.service';
import type { WorkDetail } from '../work-record';
import { timeText } from '../work-texts';
import { OpenWork } from './open-work';

const transfer = '/api/wendro/work-transfer';
const attention = '/api/wendro/work-attention';

/** Whatever the user can do with the order on the page. */
@Service({ autoProvided: false })
export class WorkActions {
  private readonly opened = inject(OpenWork);
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly userService = inject(UserService);
  private readonly selectors = inject(WorkSelectorService);
  private readonly wendro = inject(WendroService);

  /** The property that has to be filled in first, by its label. */
  readonly missing = new Subject<string>();

  // The next step, on a screen of its own

  readonly dispatch = () =>
    this.go('/wendro/dispatch/to-dispatch', { demanderCorp: this.work().demanderCorp });
  readonly handle = this.checked('/wendro/handle/to-handle', ({ serviceCorp }) => ({
    serviceCorp,
  }));
  readonly assignInfo = () => this.go('/wendro/assign/to-assign');
  readonly engineerCall = () => this.go('/wendro/confirm-call');
  readonly engineerServiceRemote = () => this.go('/wendro/finish/to-remote-finish');
  readonly localeServiceFinish = this.checked('/wendro/finish/to-locale-finish');
  readonly editLocalFinish = () => this.go('/wendro/finish/edit-locale-finish');
  readonly supplementFiles = () => this.go('/wendro/finish/supplement-files');
  readonly editWorkFee = () => this.go('/wendro/finish/edit-work-fee');
  readonly evaluateWork = this.checked(
    '/wendro/evaluate/make-evaluate',
    ({ workTypeName, serviceCorp }) => ({ workTypeName, serviceCorp }),
  );

  readonly engineerGo = () => {
    const { phoneConfirmTime, bookTimeEnd } = this.work();
    const { isOn } = this.opened.context();
    if (isOn(ConfigItem.WORK_REQUIRE_PHONE_CONFIRM) && !phoneConfirmTime) {
      return this.messages.presentToast('请先电话确认！');
    }
    if (!bookTimeEnd) return this.ask('预约时间', '预约时间不得为空！');
    return this.go('/wendro/set-out/to-set-out');
  };

  readonly engineerSign = () => {
    const { workSysType, bookTimeEnd } = this.work();
    if (workSysType === WorkSysType.MAINTAIN && !bookTimeEnd) {
      return this.ask('预约时间', '请先预约！');
    }
    return this.go('/wendro/sign/to-sign');
  };

  readonly claimWork = once(async () => {
    const { workId, acceptAddress } = this.work();
    const { isOn } = this.opened.context();
    if (isOn(ConfigItem.CLAIM_REQUIRE_ADDRESS) && !acceptAddress) {
      return this.ask('接单地址', '未定位接单地址，请定位！');
    }
    const claim = { workId, address: acceptAddress };
    const reply = await this.send(`${transfer}/engineer/claim`, claim);
    return reply && this.go('/wendro/work-success', { type: 'claim' });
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
    const reply = await this.send('/api/wendro/work-booking/engineer/change', {
      workId,
      bookTimeEnd: time.toISOString(),
    });
    // What was agreed before still holds.
    if (!reply) return this.opened.change(workId, { bookTimeEnd });
    await this.messages.presentToast('预约时间修改成功！');
  });

  readonly selectTogetherEngineer = once(async () => {
    const { workId, engineer = '', serviceBranch = '', ...work } = this.work();
    const { EngineerPicker } = await import('../../shared/pickers/engineer-picker');
    const picked = await this.overlays.openModal(
      EngineerPicker,
      {
        forAll: '1',
        workId,
        engineers: (work.togetherEngineerList ?? []).map(({ engineerId, engineerName }) => ({
          userId: engineerId,
          userName: engineerName,
        })),
        serviceBranch: { branchId: serviceBranch, branchName: work.serviceBranchName ?? '' },
        exceptEngineerIds: [engineer],
      },
      { animated: false, showBackdrop: false },
    );
    if (!picked) return;
    const togetherEngineerList = picked
      .filter(({ userId }) => userId !== engineer)
      .map(({ userId, userName }) => ({ engineerId: userId, engineerName: userName }));
    const reply = await this.send('/api/wendro/work-deal/update/togetherEngineers', {
      workId,
      togetherEngineerList,
    });
    if (reply) this.opened.change(workId, { togetherEngineerList });
    await this.messages.presentToast(reply ? '修改成功！' : '修改失败');
  });

  readonly wareApplyAdd = () => this.go('/wms/ware-apply-add');
  readonly wareApplyList = () => this.go('/wms/ware-apply-list');
  readonly wareApplyNot = once(async () => {
    const { workId } = this.work();
    const reply = await this.server.get(path`/api/wms/ware-apply/no-apply/${workId}`, {
      busy: true,
    });
    if (!reply) return;
    void this.messages.presentToast('无需物料确认成功！');
    await this.opened.loadData();
  });
  readonly showWareReplaceList = () => this.go('/wendro/ware-replace-list');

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

  private ask(label: string, message: string): Promise<void> {
    this.missing.next(label);
    return this.messages.presentToast(message);
  }

  private go(page: string, query: PageQuery = {}) {
    const { workId } = this.work();
    return this.nav.navigateForward(page, { queryParams: { workId, ...query } });
  }

  /** Opens a screen, if the order still stands where the page shows it. */
  private checked(page: string, queryOf: (work: WorkDetail) => PageQuery = () => ({})) {
    return once(async () => {
      const work = this.work();
      const { workId, workStatus } = work;
      const query = queryOf(work);
      const reply = await this.send(`${transfer}/work/check`, {
        workId,
        workStatus,
        serviceCorp: query['serviceCorp'],
      });
      return reply && this.go(page, query);
    });
  }

  /** After a failure the page catches up: the answer may be all that was lost, or someone was faster. */
  private async send(address: string, body: object) {
    const work = this.work();
    const reply = await this.server.post(address, body, { busy: true });
    if (!reply) void this.catchUp(work);
    return reply;
  }

  private async catchUp({ workId, workStatus, acceptAddress }: WorkDetail): Promise<void> {
    await this.opened.loadData({ busy: false });
    // As long as the order can be claimed, the address that was picked for that stays.
    if (this.opened.work()?.workStatus === workStatus) {
      this.opened.change(workId, { acceptAddress });
    } else {
      void this.wendro.refreshCount();
      publish(WorkTopics.WorkListPageChanged);
    }
  }

  private async follow(isAttention: boolean) {
    const { workId } = this.work();
    const { corpId } = this.userService.currentCorp();
    this.opened.change(workId, { isAttention });
    const reply = await (isAttention
      ? this.send(`${attention}/add`, { workId, corpId, operateType: 'Y' })
      : this.send(`${attention}/delWorkAttention`, { workId }));
    if (!reply) return this.opened.change(workId, { isAttention: !isAttention });
    void this.messages.presentToast(isAttention ? '工单关注成功' : '工单取消关注成功');
    void this.wendro.refreshCount();
    await this.opened.loadData({ busy: false });
  }
}
