/**
 * For fields of a form that go to the server by their own names: `fields satisfies SameNames<Sent, typeof fields>`
 * doesn't compile with one that `Sent` doesn't know, or takes another value for.
 */
export type SameNames<Sent, Fields> = {
  [Name in keyof Fields]: Name extends keyof Sent ? Sent[Name] | null : never;
};
