import { inject, Service } from '@angular/core';
import { MessageService } from '../pages/message.service';
import { TokenService } from '../server/token.service';
import { Delivery, type Post, type Proof, type Tried } from './delivery';

/** Sends, once, what the user does without a form: taking an order, say. */
@Service()
export class Deliveries {
  private readonly messages = inject(MessageService);
  private readonly tokens = inject(TokenService);
  /** Earlier tries of which it isn't known whether the server has them. */
  private readonly tries = new Map<string, { tried?: Tried }>();

  /** `key` names what is done to which record. Gives undefined when it wasn't taken, which the user knows by then. */
  run<Body, Result, Mark>(
    key: string,
    body: Body,
    post: Post<Body, Result>,
    proof: Proof<NoInfer<Body>, Result, Mark>,
  ): Promise<Result | undefined> {
    // The tries of another user don't count.
    const own = `${this.tokens.session} ${key}`;
    const memory = this.tries.get(own) ?? {};
    this.tries.set(own, memory);
    return new Delivery(this.messages, this.tokens, proof, memory).run(body, post);
  }
}
