import type { CallOptions } from '../server/server';
import type { Page } from '../server/server-reply';
import { PagedList } from './paged-list';

describe('PagedList', () => {
  /** A list whose requests the test answers by hand, in any order; a row names its request. */
  function listAnsweredByHand() {
    const asked: number[] = [];
    const calls: { answer: (rows?: number) => void; options: CallOptions }[] = [];
    const list = new PagedList<number>(({ pageNum }, options) => {
      const request = asked.push(pageNum) - 1;
      return new Promise<{ data: Page<number> } | undefined>((resolve) =>
        calls.push({
          options,
          answer: (rows) =>
            resolve(rows ? { data: { list: Array(rows).fill(request), total: 45 } } : undefined),
        }),
      );
    });
    /** Waits for the request, then answers it; without rows it is refused. */
    const answer = async (request: number, rows?: number) => {
      await vi.waitFor(() => expect(calls.length).toBeGreaterThan(request));
      calls[request].answer(rows);
    };
    const lose = (request: number) => calls[request].options.lost?.();
    return { list, asked, answer, lose };
  }

  const twenty = (request: number) => Array<number>(20).fill(request);

  it('drops a reply that a reload has overtaken, and goes on from the new first page', async () => {
    const { list, asked, answer } = listAnsweredByHand();
    await Promise.all([list.reload(), answer(0, 20)]);
    await Promise.all([list.more(), answer(1, 20)]);
    const overtaken = Promise.all([list.more(), list.more()]);
    await Promise.all([list.reload({ clear: true }), answer(3, 20)]);
    await Promise.all([overtaken, answer(2, 20)]);
    await Promise.all([list.more(), answer(4, 5)]);
    await list.more();

    expect(asked).toEqual([1, 2, 3, 1, 2]);
    expect(list.rows()).toEqual([...twenty(3), ...Array(5).fill(4)]);
    expect(list.complete()).toBe(true);
  });

  it('neither repeats nor lacks a row when some come or go while it grows', async () => {
    let server = Array.from({ length: 70 }, (_, row) => row);
    const list = new PagedList<number>(async ({ pageNum, pageSize }) => {
      const rows = server.slice((pageNum - 1) * pageSize, pageNum * pageSize);
      return { data: { list: rows, total: server.length } };
    });
    await list.reload();
    server = [-1, ...server];
    await list.more();
    expect(list.rows()).toEqual(server.slice(0, 40));
    server = [-2, ...server.slice(0, -1)];
    await list.more();
    expect(list.rows()).toEqual(server.slice(0, 60));
    server = server.slice(5);
    await list.more();
    expect(list.rows()).toEqual(server);
  });

  it('ends when the server sends the same rows again', async () => {
    const list = new PagedList(async () => ({ data: { list: [...Array(25).keys()] } }));
    await list.reload();
    await list.more();
    expect([list.rows().length, list.complete()]).toEqual([25, true]);
  });

  it('renews what the user sees, and the rest when he comes to it', async () => {
    const { list, asked, answer } = listAnsweredByHand();
    await Promise.all([list.reload(), answer(0, 20)]);
    await Promise.all([list.more(), answer(1, 20)]);
    list.show([1]);
    await Promise.all([list.reload(), answer(2, 20)]);
    expect(list.rows()).toEqual([...twenty(0), ...twenty(2)]);
    list.show([0, 1]);
    await answer(3, 20);
    await vi.waitFor(() => expect(list.rows()).toEqual([...twenty(3), ...twenty(2)]));
    list.show([0]);
    expect(asked).toEqual([1, 2, 2, 1]);
  });

  it.each([
    ['starts again from its first page', true, 20],
    ['stays as long as it was for whoever has scrolled on', false, 40],
  ])('when it is pulled, it %s', async (_, isAtTop, count) => {
    const { list, answer } = listAnsweredByHand();
    await Promise.all([list.reload(), answer(0, 20)]);
    await Promise.all([list.more(), answer(1, 20)]);
    list.show([0]);
    const pull = { target: { complete: async () => undefined } };
    await Promise.all([list.refresh(pull, () => isAtTop), answer(2, 20)]);
    expect(list.rows()).toEqual([...twenty(2), ...twenty(1)].slice(0, count));
  });

  it('keeps its rows when a page gets lost or refused, and takes what comes later', async () => {
    const { list, asked, answer, lose } = listAnsweredByHand();
    const first = list.retry();
    lose(0);
    await first;
    expect([list.failed(), list.waiting(), list.total()]).toEqual([true, false, undefined]);
    await answer(0, 20);
    await vi.waitFor(() => expect([list.failed(), list.rows()]).toEqual([false, twenty(0)]));

    await Promise.all([list.more(), answer(1)]);
    expect([list.failed(), list.rows()]).toEqual([true, twenty(0)]);
    await Promise.all([list.retry(), answer(2, 20)]);
    await Promise.all([list.reload(), answer(3, 20), answer(4)]);
    expect(list.rows()).toEqual([...twenty(3), ...twenty(2)]);
    expect(asked).toEqual([1, 2, 2, 1, 2]);
  });

  it('has the user told whichever page gets lost when all are renewed', async () => {
    const told: unknown[] = [];
    const list = new PagedList<number>(async ({ pageNum }, { tell }) => {
      told.push(tell);
      return { data: { list: Array(20).fill(pageNum), total: 45 } };
    });
    await list.reload();
    await list.more();
    await list.reload({ tell: true });
    expect(told.slice(2)).toEqual([true, true]);
  });
});
