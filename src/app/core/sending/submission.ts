import { ElementRef, inject } from '@angular/core';
import { leaveField } from '../forms/leave-field';
import { pageInFront } from '../pages/leave-page';
import { MessageService } from '../pages/message.service';
import { once, type Once } from '../pages/once';
import { TokenService } from '../server/token.service';
import { Delivery, type Post, type Proof } from './delivery';
import type { FormDraft } from './form-draft';

/** How a form is sent: the way reads from top to bottom. */
export interface Submission<Body, Result, Mark> {
  /** Whether all is in order and confirmed: what isn't, the user knows by then. */
  check: () => Promise<boolean>;
  /** What is sent of the form. */
  read: () => Body;
  /** What the server has to say to it before. */
  confirm?: (body: Body) => Promise<boolean>;
  send: Post<Body, Result>;
  /** For the record that the form is about now. */
  proof: () => Proof<NoInfer<Body>, Result, Mark>;
  /** It wasn't taken: somebody else may have changed the record. The form stays as it is. */
  failed?: () => unknown;
  /** What else has to be done once the server has it, also when the page shows another record by then. */
  taken?: (body: Body, result: Result) => unknown;
  /** Where the user goes from the form: at once, or when he comes back to it. */
  next: (body: Body, result: Result) => unknown;
}

/**
 * The way of a form from its button to the server: `readonly submit = submission(this.draft, { … })`.
 * The form is kept from the tap on until the server has it. When the answer to an earlier try got lost,
 * it is looked first whether the server has taken that one.
 */
export function submission<Value, Body, Result, Mark>(
  draft: FormDraft<Value>,
  { check, read, confirm, send, proof, failed, taken, next }: Submission<Body, Result, Mark>,
): Once<[]> {
  const messages = inject(MessageService);
  const tokens = inject(TokenService);
  const isInFront = pageInFront();
  let whenBack: (() => unknown) | undefined;
  const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  page.addEventListener('ionViewDidEnter', () => {
    void whenBack?.();
    whenBack = undefined;
  });

  return once(async () => {
    leaveField();
    const { sheet } = draft;
    const isOpen = () => sheet === draft.sheet && isInFront();
    const delivery = new Delivery(messages, tokens, proof(), sheet);
    await draft.whileSending(async () => {
      const earlier = sheet.tried?.body as Body;
      const found = await delivery.look();
      if (found === undefined) return;
      if (found) return finish(earlier, found);
      if (!(await check()) || !isOpen()) return tellKept();
      const body = read();
      delivery.prepare(body);
      if (confirm && (!(await confirm(body)) || !isOpen())) return tellKept();
      sheet.entered = draft.entered();
      const result = await delivery.send(body, (...call) => {
        // From now on the server may have it, whatever becomes of the app.
        void draft.keep(sheet);
        return send(...call);
      });
      if (result) await finish(body, result);
      else if (isOpen()) failed?.();
    });

    /** Whoever has left since the tap may take it for sent. */
    function tellKept(): void {
      if (!isOpen()) void messages.presentToast('尚未提交，填写的内容已保留');
    }

    /** What the form loads by itself may have come anew, and a picture may still be on its way. */
    function isAsSent(body: Body): boolean {
      return sheet.entered === undefined
        ? isSame(body, read)
        : isSame(sheet.entered, () => draft.entered());
    }

    async function finish(body: Body, result: Result): Promise<void> {
      // He may have gone on while it was on its way, or mended it before he tried again.
      const isChanged = sheet === draft.sheet && !isAsSent(body);
      draft.drop(sheet);
      await taken?.(body, result);
      delivery.tellChanged(isChanged);
      if (isOpen()) return void (await next(body, result));
      void messages.presentToast('提交成功');
      whenBack = () => isOpen() && next(body, result);
    }
  });
}

/** What can't be sent any more has been changed since. */
function isSame(sent: unknown, read: () => unknown): boolean {
  try {
    return JSON.stringify(sent) === JSON.stringify(read());
  } catch {
    return false;
  }
}
