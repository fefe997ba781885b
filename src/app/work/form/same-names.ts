/**
 * For fields of a form that go out under their own names: `fields satisfies SameNames<Sent, typeof fields>`
 * doesn't compile with one that the server's record doesn't know.
 */
export type SameNames<Sent, Fields> = {
  [Name in keyof Fields]: Name extends keyof Sent ? unknown : never;
};
