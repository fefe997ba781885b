import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormGroup } from '@angular/forms';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { MessageService } from '../../core/pages/message.service';
import { Server } from '../../core/server/server';
import { formNeeds } from '../../shared/forms/form-waits';
import { CaseSteps } from '../case-steps/case-steps';
import { noAsks } from './close-asks';
import { closeFields } from './close-fields';
import { CloseForm } from './close-form';
import { CloseSubmission } from './close-submission';

/** Closes a CASE whose form is in order; gives what the user saw, in its order. */
async function close({
  answers = {} as Record<string, unknown>,
  isPartReplace = 'N',
  confirms = true,
  leaves = false,
  rulesAnswered = true,
}) {
  const seen: string[] = [];
  const router = { url: '/kl/work/case-finish' };
  const answer = async (url: string) => {
    const [name] = /[^/]+$/.exec(url.replace(/\/7$/, '')) ?? [''];
    await Promise.resolve();
    if (leaves) router.url = '/kl/work/case-list';
    if (name in answers && answers[name] === undefined) return undefined;
    if (name === 'finishCaseSubmit' || name === 'uploadLocation') seen.push(name);
    return { code: 0, data: answers[name] ?? { returnCode: 1, hasPartReplace: 'N' } };
  };
  const form = closeFields(() => noAsks);
  const now = '2027-01-02 09:00';
  form.patchValue({
    ...{ goTime: now, signTime: now, startTime: now, endTime: now, serviceRequest: '卡钞' },
    ...{ escortName: '沈国良', escortPhone: '13800003306', traceRequired: '是', finishNote: '好' },
    isPartReplace,
  });
  formNeeds(form, async () => rulesAnswered);
  const work = { goTime: now, signTime: now, serviceRequest: '卡钞' };
  const closing = {
    workCode: '7',
    form,
    caseDto: () => ({ caseFinishDto: work }),
    work: () => work,
    asks: () => noAsks,
    machinePropertyList: () => [],
    devicePhotos: { form: new FormGroup({}) },
    receiptPhotos: { form: new FormGroup({}) },
    traceRules: { value: () => undefined },
    draft: {
      current: {
        read: () => undefined,
        keep: () => undefined,
        drop: () => undefined,
        whileSending: (run: () => Promise<void>) => run(),
      },
    },
    renew: async () => true,
  };
  const tell = async (text: string) => void seen.push(text);
  const messages = {
    presentToast: tell,
    presentAlert: async (text: string) => seen.push(`! ${text}`),
    presentConfirm: async (text: string) => (seen.push(`? ${text}`), confirms),
    loadingWhile: (waited: unknown) => waited,
  };
  const page = document.createElement('app-page');
  document.body.append(page);
  const steps = {
    changed: () => undefined,
    proof: () => ({ before: async () => 0, since: async () => false }),
    send: async (url: string) => (await answer(url)) && true,
    showResult: async (_: string, type: string) => seen.push(`-> ${type}`),
    goOn: async (page: string) => seen.push(`-> ${page}`),
  };
  TestBed.configureTestingModule({
    providers: [
      CloseSubmission,
      { provide: CloseForm, useValue: closing },
      { provide: Server, useValue: { get: answer, post: answer, postForm: answer } },
      { provide: MessageService, useValue: messages },
      { provide: CaseSteps, useValue: steps },
      { provide: Router, useValue: router },
      { provide: ElementRef, useValue: new ElementRef(page) },
      {
        provide: NavController,
        useValue: { navigateForward: async (page: string) => seen.push(`-> ${page}`) },
      },
    ],
  });
  await TestBed.inject(CloseSubmission).close();
  return seen;
}

const sure = '确定需要关闭本CASE吗？';
const closed = [`? ${sure}`, 'finishCaseSubmit', '关闭成功'];
const noParts = `? 【是否存在备件更换情况】为“是”，但未添加备件更换信息。\r\n${sure}`;
const partsFirst = '添加备件更换记录后请上传CASE照片';

it.each<[string, Parameters<typeof close>[0], string[]]>([
  ['nothing else is wanted', { answers: { checkNeedUploadPic: {} } }, [...closed, '-> finish']],
  ['photos are wanted', {}, [...closed, '-> case-pic/detail']],
  [
    'parts are missing, and photos',
    { isPartReplace: 'Y' },
    [noParts, ...closed.slice(1), '-> kl-part/list', `! ${partsFirst}`],
  ],
  [
    'parts are missing alone',
    { isPartReplace: 'Y', answers: { checkNeedUploadPic: {} } },
    [noParts, ...closed.slice(1), '-> kl-part/list', `? ${partsFirst}`],
  ],
  [
    'whether photos are wanted is never answered',
    { answers: { checkNeedUploadPic: undefined } },
    [...closed, '-> finish'],
  ],
  ['the user has gone elsewhere meanwhile', { leaves: true }, ['尚未提交，填写的内容已保留']],
  ['the user thinks again', { confirms: false }, [`? ${sure}`]],
  ['the rules of its follow-up got lost', { rulesAnswered: false }, []],
  [
    'the server fails to say whether anything speaks against it',
    { answers: { closeCaseOtherCheck: undefined, checkNeedUploadPic: {} } },
    [...closed, '-> finish'],
  ],
  ['the close is refused', { answers: { finishCaseSubmit: undefined } }, [`? ${sure}`]],
  [
    'the server has something to say',
    { answers: { closeCaseOtherCheck: { returnCode: 2, message: '还有CASE' } }, confirms: false },
    [`? 还有CASE\r\n${sure}`],
  ],
])('a close when %s', async (_, given, seen) => {
  expect(await close(given)).toEqual(seen);
});

it('a position out of bounds is told and reported', async () => {
  const seen = await close({ answers: { checkPosition: { returnCode: -1 } } });
  expect(seen).toEqual(expect.arrayContaining(['位置越界', 'uploadLocation']));
});

it('what has been missing since the form was opened is entered in front of it', async () => {
  const message = '请先登记Orvb介质交接！';
  const seen = await close({
    answers: { finishCaseSubmit: undefined, checkMediaByClose: { returnCode: 2, message } },
  });
  await vi.waitFor(() =>
    expect(seen).toEqual([`? ${sure}`, message, '-> /kl/work/orvb-media/list']),
  );
});
