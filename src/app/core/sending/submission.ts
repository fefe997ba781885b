import { ElementRef, inject } from '@angular/core';
import { leaveField } from '../forms/leave-field';
import { pageInFront } from '../pages/leave-page';
import { MessageService } from '../pages/message.service';
import { once, type Once } from '../pages/once';
import { tryNow } from '../server/next-try';
import { TokenService } from '../server/token.service';
import { Delivery, type Post, type Proof, type Sent } from './delivery';
import type { FormDraft } from './form-draft';

/** How a form is sent, in the order in which it happens. */
export interface Submission<Body, Result, Mark> {
  /** Whether the form is in order and confirmed. If not, the user knows why by then. */
  check: () => Promise<boolean>;
  /** What is sent of the form. */
  read: () => Body;
  /** Asks the server before the sending, and the user if need be; false ends it. */
  confirm?: (body: Body) => Promise<boolean>;
  send: Post<Body, Result>;
  /** How it is found out whether the server has taken an earlier try. */
  proof: () => Proof<NoInfer<Body>, Result, Mark>;
  /** Runs when it wasn't taken, as when somebody else has changed the record. The form stays as it is. */
  failed?: () => unknown;
  /** Runs once the server has it, also when the page shows another record by then. */
  taken?: (body: Body, result: Result) => unknown;
  /** Leads on from the form: at once, or when the user comes back to it. */
  next: (body: Body, result: Result) => unknown;
}

/**
 * The way of a form from its button to the server: `readonly submit = submission(this.draft, { … })`.
 * The form is kept from the tap on until the server has it. If the answer to an earlier try got lost, the
 * next tap first finds out whether the server has taken that one.
 */
export function submission<Body, Result, Mark>(
  draft: FormDraft<unknown>,
  { check, read, confirm, send, proof, failed, taken, next }: Submission<Body, Result, Mark>,
): Once<[]> {
  draft.read ??= read;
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
    // He can't fill in a row whose choices got lost.
    tryNow();
    const form = draft.current;
    const isOpen = () => form === draft.current && isInFront();
    const delivery = new Delivery(messages, tokens, proof(), form);
    await form.whileSending(async () => {
      const earlier = form.tried as Sent<Body>;
      const found = await delivery.look();
      if (found === undefined) return;
      if (found) return finish(earlier, found);
      if (!(await check()) || !isOpen()) return tellKept();
      const body = read();
      delivery.prepare(body);
      if (confirm && (!(await confirm(body)) || !isOpen())) return tellKept();
      const sent = { body, value: form.read() };
      const result = await delivery.send(sent, (...call) => {
        // From now on the server may have it, whatever becomes of the app.
        void form.keep();
        return send(...call);
      });
      if (result) return finish(sent, result);
      form.isRefused = !form.tried;
      if (isOpen()) failed?.();
    });

    /** The user may have left since the tap, and think that the form was sent. */
    function tellKept(): void {
      if (!isOpen()) void messages.presentToast('尚未提交，填写的内容已保留');
    }

    async function finish({ body, value }: Sent<Body>, result: Result): Promise<void> {
      // The user may have gone on typing since the tap, or since the earlier try that arrived.
      const isChanged = JSON.stringify(value) !== JSON.stringify(form.read());
      form.drop();
      await taken?.(body, result);
      delivery.tellChanged(isChanged);
      if (isOpen()) return void (await next(body, result));
      void messages.presentToast('提交成功');
      whenBack = () => isOpen() && next(body, result);
    }
  });
}
