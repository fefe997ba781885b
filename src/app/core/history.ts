import { setting, type Proof } from './delivery';
import type { CallOptions } from './server';

type Load<Detail> = (
  id: string,
  options?: CallOptions,
) => Promise<{ data?: Detail | null } | undefined>;

/**
 * The histories of records of one kind. A step was taken when its record's history holds an entry of
 * this user which it didn't hold before.
 */
export class History<Detail> {
  /** How many entries are his, by the records' ids, as last seen. */
  private readonly seen = new Map<string, number>();
  private steps = 0;

  constructor(
    private readonly ask: Load<Detail>,
    private readonly ownEntries: (detail: Detail) => number,
  ) {}

  /** Loads a record. What is seen of its history needn't be asked for before a step. */
  readonly load: Load<Detail> = async (id, options) => {
    const { steps } = this;
    const reply = await this.ask(id, options);
    if (reply?.data && steps === this.steps) this.seen.set(id, this.ownEntries(reply.data));
    return reply;
  };

  /** Call it when the user has taken a step, whichever. */
  forget(): void {
    this.steps++;
    this.seen.clear();
  }

  /**
   * `holds`: what must be true of the record as well. The user may have taken another step since, beside
   * the form or before he has come back to it.
   */
  proof<Body>(
    id: string,
    holds: (detail: Detail, sent: Body) => boolean = () => true,
  ): Proof<Body, true, number> {
    const load = async (options: CallOptions) => (await this.load(id, options))?.data ?? undefined;
    return {
      before: async (_, options) => {
        const seen = this.seen.get(id);
        if (seen !== undefined) return seen;
        const data = await load(options);
        return data && this.ownEntries(data);
      },
      since: async (before, sent, options) => {
        const data = await load(options);
        return data && ((this.ownEntries(data) > before && holds(data, sent)) || null);
      },
    };
  }

  /** It is done when the record holds it, whoever has done it. */
  setting(id: string, holds: (detail: Detail) => boolean): Proof<unknown, true, true> {
    return setting(async (_, options) => {
      const data = (await this.load(id, options))?.data;
      return data ? holds(data) : undefined;
    });
  }
}
