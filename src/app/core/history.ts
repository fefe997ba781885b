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
   * `holds`: what must be true of the record as well, for a step beside whose form others can be taken.
   */
  proof(id: string, holds: (detail: Detail) => boolean = () => true): Proof<unknown, true, number> {
    const count = async (options: CallOptions) => {
      const data = (await this.load(id, options))?.data;
      return data ? { own: this.ownEntries(data), holds: holds(data) } : undefined;
    };
    return {
      before: async (_, options) => this.seen.get(id) ?? (await count(options))?.own,
      since: async (before, _, options) => {
        const now = await count(options);
        return now && ((now.own > before && now.holds) || null);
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
