import { randomUUID } from 'node:crypto';
import { refuse, type Session } from '../router.ts';
import { momentOf } from './days.ts';
import { markup } from './work-operations.ts';

/** A record that several people take forward, each from where the one before has left it. */
export interface Stepped {
  corpId: string;
  /** A `WorkStatus`: by it the lists and counters find the record. */
  workStatus: number;
  /** New after each step. A call with an older one comes from a screen that doesn't show the present state. */
  modTime: string;
  /** Newest first. */
  traces: Trace[];
}

export interface Trace {
  type: string;
  /** Markup. */
  content: string;
  operatorName: string;
  operateTime: string;
}

/** Says why the caller may not take a step; nothing when he may. */
export type Check<Row> = (row: Row, session: Session) => string | false;

export interface Step<Row> {
  /** For the history and the refusals. */
  name: string;
  from: readonly number[];
  /** Left out: the state stays. */
  to?: number;
  /** One of them is enough. */
  rights?: readonly string[];
  /** Who may take it, and what must hold besides. */
  checks: readonly Check<Row>[];
  /** The stamp that the caller has to send; left out where the app sends none. */
  stamp?: (row: Row) => string | undefined;
}

/** The usual stamp: the record's own. */
export const own = ({ modTime }: Stepped): string => modTime;

export function newStamp(): string {
  return randomUUID();
}

export function trace(type: string, operatorName: string, time: number, ...details: string[]) {
  const content = markup(details.filter(Boolean));
  return { type, content, operatorName, operateTime: momentOf(time) };
}

/** An entry in the history of a seeded record, if it has come so far. */
type Happening = [happened: boolean, type: string, who: string, share: number, detail?: string];

/** `later` gives the moment for a share of the time since; the newest stands first. */
export function pastOf(later: (share: number) => number, ...rows: Happening[]): Trace[] {
  return rows
    .filter(([happened]) => happened)
    .map(([, type, who, share, detail = '']) => trace(type, who, later(share), detail));
}

/** What can be done to records of one kind; `noun` and `stateOf` are for refusals. */
export function stepsOf<Row extends Stepped, Key extends string>(
  noun: string,
  stateOf: (row: Row) => string,
  steps: Record<Key, Step<Row>>,
) {
  function obstacle(session: Session, row: Row, key: Key): string | false {
    const { name, from, rights = [], checks } = steps[key];
    if (!from.includes(row.workStatus)) {
      return `${noun}现在是“${stateOf(row)}”，不能“${name}”！`;
    }
    if (rights.length && !rights.some((right) => session.rights.includes(right))) {
      return `您在当前企业没有“${name}”的权限！`;
    }
    for (const check of checks) {
      const reason = check(row, session);
      if (reason) return reason;
    }
    return false;
  }

  return {
    /** For the flags by which the app offers its buttons. */
    may: (session: Session, row: Row, key: Key): boolean => !obstacle(session, row, key),

    /** Refuses unless the caller may take the step: for what he has to see before. */
    prepare(session: Session, row: Row, key: Key): void {
      const reason = obstacle(session, row, key);
      if (reason) refuse(reason);
    },

    /**
     * Refuses unless state, right, role and stamp allow the step. What it gives is taken once the
     * rest of the request is in order: it changes the record, moves it on and writes its history.
     */
    allow(session: Session, row: Row, key: Key, modTime?: string) {
      const step = steps[key];
      const reason = obstacle(session, row, key);
      if (reason) refuse(reason);
      if (step.stamp && step.stamp(row) !== modTime) refuse(`${noun}已有变化，请核对后重新提交！`);
      return {
        take(changes: Partial<Row>, ...details: string[]): void {
          const { to = row.workStatus, name } = step;
          const entry = trace(name, session.user.userName, Date.now(), ...details);
          Object.assign(row, changes, { workStatus: to, modTime: newStamp() });
          row.traces = [entry, ...row.traces];
        },
      };
    },
  };
}
