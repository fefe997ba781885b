import { inject, Service } from '@angular/core';
import { MessageService } from '../pages/message.service';
import { TokenService } from '../server/token.service';
import { Delivery, type Post, type Proof, type Tried } from './delivery';

/** Takes to the server once what has no form that is kept. */
@Service()
export class Deliveries {
  private readonly messages = inject(MessageService);
  private readonly tokens = inject(TokenService);
  /** Those whose answer got lost. */
  private readonly tries = new Map<string, { tried?: Tried }>();

  /** `key` names what is done to which record. Undefined when it wasn't taken: the user knows by then. */
  run<Body, Result, Mark>(
    key: string,
    body: Body,
    post: Post<Body, Result>,
    proof: Proof<NoInfer<Body>, Result, Mark>,
  ): Promise<Result | undefined> {
    // Another user starts anew.
    const own = `${this.tokens.session} ${key}`;
    const memory = this.tries.get(own) ?? {};
    this.tries.set(own, memory);
    return new Delivery(this.messages, this.tokens, proof, memory).run(body, post);
  }
}
