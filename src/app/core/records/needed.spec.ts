import type { CallOptions } from '../server/server';
import { Needed } from './needed';

/** What comes of one call after the other; a needed one goes on after a loss. */
type Outcome = 'comes' | 'is refused' | 'gets lost';

it.each<[Outcome[], string | undefined]>([
  [['comes', 'gets lost'], 'answer'],
  [['is refused', 'is refused'], 'nothing'],
  [['gets lost', 'comes'], 'answer'],
  [['gets lost', 'gets lost'], undefined],
  [['gets lost', 'is refused'], 'nothing'],
])('a form waits for what it needs: it %s', async (outcomes, value) => {
  const left = [...outcomes];
  const ask = async ({ needed, lost }: CallOptions) => {
    await Promise.resolve();
    const outcome = left.shift();
    if (outcome !== 'gets lost') return outcome === 'comes' ? 'answer' : undefined;
    lost?.();
    return needed ? new Promise<undefined>(() => undefined) : undefined;
  };
  const config = new Needed('nothing');
  config.open(ask);
  expect(config.isSettled()).toBe(false);
  expect(await config.isThere()).toBe(value !== undefined);
  expect([config.value(), config.isSettled(), left]).toEqual([value, true, []]);
});
