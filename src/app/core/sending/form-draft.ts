import { DestroyRef, inject } from '@angular/core';
import { Router } from '@angular/router';
import { infoOf } from '../pages/leave-page';
import { MessageService } from '../pages/message.service';
import { TokenService } from '../server/token.service';
import { UserService } from '../session/user.service';
import { OpenForm } from './open-form';

/**
 * Keeps what a page's form holds on the phone:
 * - while the app is in the background, since the phone may end it there,
 * - when the session ends, or a navigation with `keepsForms` closes the form,
 * - from the tap that sends it until the server has it; after a refusal until the user comes back to it.
 * When the user leaves any other form by himself, what was kept is deleted.
 */
export class FormDraft<Value> {
  private readonly router = inject(Router);
  private readonly messages = inject(MessageService);
  private readonly users = inject(UserService);
  /** Another one for each record for which the page is opened. */
  current = this.newForm();

  /**
   * `read` gives what the form holds, undefined as long as it waits for its record. When it is left out, that is
   * what is sent of the form.
   */
  constructor(public read?: () => Value | undefined) {
    const tokens = inject(TokenService);
    // A dialog that the user closes is left without a navigation.
    const openedBy = this.navigation()?.id;
    inject(DestroyRef).onDestroy(() => {
      const leaving = this.navigation();
      const isLedAway = leaving?.id !== openedBy && infoOf(leaving).keepsForms;
      const isKept = this.current.isUnsent || isLedAway || !tokens.get().token;
      // A form that hasn't been filled in yet leaves what is kept as it is.
      if (!isKept && this.read?.()) this.current.drop();
      this.current.close();
    });
  }

  /**
   * Gives what was kept under this name, undefined when nothing was. From now on the form is kept there.
   * Call it before the form is emptied for another record, since it keeps the one before first.
   * `isNew`: the form makes a new record each time. Then it has nothing to do with others of this name that are
   * open or on their way, and gives what was kept of one that isn't. The form's `proof` must tell them apart.
   */
  async open(name: string, { isNew = false } = {}): Promise<Value | undefined> {
    this.current.close();
    this.current = this.newForm();
    const userId = this.users.userId();
    // On a bad line it isn't known at once who has signed in.
    if (!userId) return undefined;
    return (await this.current.open(`${userId} ${name}`, isNew)) as Value | undefined;
  }

  private newForm(): OpenForm {
    return new OpenForm(this.messages, () => this.read?.());
  }

  /** The last one, or the one under way: a dialog is gone before the next page is there. */
  private navigation() {
    return this.router.currentNavigation() ?? this.router.lastSuccessfulNavigation();
  }
}

/** For a form with a secret: without a name nothing of it is stored. */
export function unstoredDraft(): FormDraft<unknown> {
  return new FormDraft();
}
