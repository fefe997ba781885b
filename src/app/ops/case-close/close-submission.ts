import { inject, Service } from '@angular/core';
import { FormValidators } from '../../core/forms/form-validators';
import { pageInFront } from '../../core/pages/leave-page';
import { MessageService } from '../../core/pages/message.service';
import { withTimeout } from '../../core/pages/waiting';
import { submission } from '../../core/sending/submission';
import { path, Server } from '../../core/server/server';
import { breakable } from '../../shared/cards/breakable';
import { FormCheck } from '../../shared/forms/form-check';
import { showField } from '../../shared/rows/show-field';
import { CaseSteps } from '../case-steps/case-steps';
import { askBefore } from '../frame/ask-before';
import { closeCheck } from '../frame/case-checks';
import { CasePages } from '../frame/case-pages';
import { CaseStatus } from '../frame/case-record';
import { failuresOf } from './close-failures';
import { CloseForm } from './close-form';
import { toCloseRecord } from './close-record';

const root = '/api/wendro/kl/atmcase';

/** What the server has to say before a close; the engineer decides. */
interface Remark {
  /** 2: the message counts. */
  returnCode?: number;
  message?: string;
  /** "N": no replaced part is recorded. */
  hasPartReplace?: string;
}

/** What is wrong with the phone's position, by the server's code. */
const positionFlaws: Readonly<Record<string, string | undefined>> = {
  '-1': '位置越界',
  '0': '未获取到位置信息',
};

/** The way from "提交" on the closing form to whatever comes after the close. */
@Service({ autoProvided: false })
export class CloseSubmission {
  private readonly closing = inject(CloseForm);
  private readonly server = inject(Server);
  private readonly check = inject(FormCheck);
  private readonly messages = inject(MessageService);
  private readonly steps = inject(CaseSteps);
  private readonly pages = inject(CasePages);
  private readonly isHere = pageInFront();

  /** Whether replaced parts were announced that aren't recorded yet. */
  private partsMissing = false;

  readonly close = submission(this.closing.draft, {
    check: () => this.checkData(),
    read: () => {
      const { workCode, form, machinePropertyList } = this.closing;
      const data = this.closing.caseDto() ?? {};
      return toCloseRecord(workCode, data, form.getRawValue(), machinePropertyList());
    },
    confirm: async () => {
      const remark = await this.askForRemark();
      // On another page nobody would know which CASE the question is about.
      if (!remark || !this.isHere()) return false;
      const { isPartReplace } = this.closing.form.getRawValue();
      this.partsMissing = isPartReplace === 'Y' && remark.hasPartReplace === 'N';
      const question = [
        remark.returnCode === 2 && breakable(remark.message),
        this.partsMissing && '【是否存在备件更换情况】为“是”，但未添加备件更换信息。',
        '确定需要关闭本CASE吗？',
      ];
      return this.messages.presentConfirm(question.filter(Boolean).join('\r\n'));
    },
    send: (record, options) => this.steps.send(`${root}/finishCaseSubmit`, record, options),
    // Parts that are recorded beside the form stand in the CASE's history too.
    proof: () =>
      this.steps.proof(
        this.closing.workCode,
        ({ caseDto }) => caseDto?.workStatusName === CaseStatus.CLOSED,
      ),
    failed: () => this.findObstacle(),
    taken: ({ caseFinishDto }) => void this.checkPosition(caseFinishDto.workCode),
    next: async ({ caseFinishDto: { workCode } }) => {
      void this.messages.presentToast('关闭成功');
      const needsPhotos = await this.checkNeedUploadPic(workCode);
      const partsFirst = '添加备件更换记录后请上传CASE照片';
      if (this.partsMissing) {
        await this.steps.goOn('kl-part/list', { workCode });
        void (needsPhotos
          ? this.messages.presentAlert(partsFirst)
          : this.messages.presentConfirm(partsFirst));
      } else if (needsPhotos) {
        await this.steps.goOn('case-pic/detail', { workCode });
      } else {
        await this.steps.showResult(workCode, 'finish');
      }
    },
  });

  /** Checks the single fields, then what depends on several, and asks about what only looks odd. */
  private async checkData(): Promise<boolean> {
    const { closing } = this;
    const { form, traceRules } = closing;
    let isInOrder = true;
    for (const part of [form, closing.devicePhotos.form, closing.receiptPhotos.form]) {
      isInOrder &&= await this.check.passes(part);
    }
    const entered = form.getRawValue();
    const matters = failuresOf(entered, {
      work: closing.work(),
      asks: closing.asks(),
      traceRules: traceRules.value() ?? [],
      machines: closing.machinePropertyList(),
    });
    // Marks these fields as well, whichever fails first.
    for (const { text, field } of matters.flat()) {
      if (!field || form.controls[field].invalid) continue;
      form.controls[field].setErrors({ required: !entered[field], explain: text });
      form.controls[field].markAsTouched();
    }
    if (!isInOrder) return false;
    const [failures = []] = matters;
    for (const { text, field } of failures) {
      if (field) showField(form.controls[field]);
      void this.messages.presentToast(text);
    }
    if (failures.length) return false;

    const length = FormValidators.getLengthByte(entered.escort);
    const isOdd = closing.asks().isOrvbCase && length !== 0 && length !== 9;
    return (
      !isOdd ||
      this.messages.presentConfirm('【行方陪同人员统一认证号】一般为9位，请确认是否填写正确。')
    );
  }

  private askForRemark(): Promise<Remark | undefined> {
    const { workCode, deviceCode, modelId: deviceModel } = this.closing.work();
    const body = { workCode, deviceCode, deviceModel };
    return askBefore<Remark>({}, (options) =>
      this.server.post(`${root}/closeCaseOtherCheck`, body, options),
    );
  }

  /**
   * After a refusal, opens the page on which something has to be entered first, as when a disk was replaced.
   * The form waits behind it.
   */
  private async findObstacle(): Promise<void> {
    const { closing } = this;
    if ((await closing.renew()) && this.isHere())
      await this.pages.open(closing.work(), { page: '', check: closeCheck });
  }

  /** The phone's position goes with every call: the server only has to be told to take it. */
  private async checkPosition(workCode: string): Promise<void> {
    const url = root + path`/checkPosition/${workCode}`;
    const reply = await this.server.get<{ returnCode?: number } | null>(url);
    const told = positionFlaws[`${reply?.data?.returnCode}`];
    if (!told) return;
    void this.messages.presentToast(told);
    await this.server.postForm(`${root}/uploadLocation`, { workCode });
  }

  /** Without an answer the way goes on: the CASE is closed, and stands in the list of missing photos. */
  private async checkNeedUploadPic(workCode: string): Promise<boolean> {
    const url = root + path`/checkNeedUploadPic/${workCode}`;
    const answer = this.server.get<{ returnCode?: number } | null>(url, { needed: true });
    const reply = await this.messages.loadingWhile(withTimeout(answer, 10_000));
    return reply?.data?.returnCode === 1;
  }
}
