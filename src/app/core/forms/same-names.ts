/**
 * For fields of a form that go to the server by their own names: `fields satisfies SameNames<Sent, typeof fields>`
 * only compiles when `Sent` has each of them, with the same type.
 */
export type SameNames<Sent, Fields> = {
  [Name in keyof Fields]: Name extends keyof Sent ? Sent[Name] | null : never;
};
