import { PagedList } from './paged-list';
import type { Page } from './server-reply';

describe('PagedList', () => {
  /** A list whose requests the test answers by hand, in any order; a row names its request. */
  function listAnsweredByHand() {
    const asked: number[] = [];
    const answers: ((rows?: number) => void)[] = [];
    const list = new PagedList<number>(({ pageNum }) => {
      const request = asked.push(pageNum) - 1;
      return new Promise<{ data: Page<number> } | undefined>((resolve) =>
        answers.push((rows) =>
          resolve(rows ? { data: { list: Array(rows).fill(request), total: 45 } } : undefined),
        ),
      );
    });
    /** Waits for the request, then answers it; without rows it fails. */
    const answer = async (request: number, rows?: number) => {
      await vi.waitFor(() => expect(answers.length).toBeGreaterThan(request));
      answers[request](rows);
    };
    return { list, asked, answer };
  }

  it('drops a reply that a reload has overtaken, and goes on from the new first page', async () => {
    const { list, asked, answer } = listAnsweredByHand();
    await Promise.all([list.reload(), answer(0, 20)]);
    await Promise.all([list.more(), answer(1, 20)]);
    const overtaken = Promise.all([list.more(), list.more()]);
    await vi.waitFor(() => expect(asked.length).toBe(3));

    const reload = list.reload({ clear: true });
    const more = list.more();
    await Promise.all([reload, answer(3, 20)]);
    await Promise.all([overtaken, answer(2, 20)]);
    await Promise.all([more, answer(4, 5)]);

    expect(asked).toEqual([1, 2, 3, 1, 2]);
    expect(list.rows()).toEqual([...Array(20).fill(3), ...Array(5).fill(4)]);
    expect(list.complete()).toBe(true);
  });

  it('neither repeats nor lacks a row when some come or go while it grows', async () => {
    let server = Array.from({ length: 50 }, (_, row) => row);
    const list = new PagedList<number>(async ({ pageNum, pageSize }) => {
      const rows = server.slice((pageNum - 1) * pageSize, pageNum * pageSize);
      return { data: { list: rows, total: server.length } };
    });
    await list.reload();
    server = [-1, ...server];
    await list.more();
    expect(list.rows()).toEqual(server.slice(0, 40));
    server = server.slice(5);
    await list.more();
    expect(list.rows()).toEqual(server);
  });

  it('asks for a failed page again, and renews all rows in their places or none', async () => {
    const { list, asked, answer } = listAnsweredByHand();
    await Promise.all([list.reload(), answer(0)]);
    expect([list.failed(), list.total()]).toEqual([true, undefined]);
    await Promise.all([list.more(), answer(1, 20)]);
    await Promise.all([list.more(), answer(2)]);
    await Promise.all([list.more(), answer(3, 20)]);
    const rows = [...Array(20).fill(1), ...Array(20).fill(3)];
    expect([list.failed(), list.rows()]).toEqual([false, rows]);

    await Promise.all([list.reload(), answer(4, 20), answer(5)]);
    expect(list.rows()).toEqual(rows);
    await Promise.all([list.reload(), answer(6, 20), answer(7, 5)]);
    expect(list.rows()).toEqual([...Array(20).fill(6), ...Array(5).fill(7)]);
    expect(asked).toEqual([1, 1, 2, 2, 1, 2, 1, 2]);
    expect(list.complete()).toBe(true);
  });

  it('has the user told whichever page gets lost when all are renewed', async () => {
    const told: unknown[] = [];
    const list = new PagedList<number>(async (_, { tell }) => {
      told.push(tell);
      return { data: { list: Array(20).fill(0), total: 45 } };
    });
    await list.reload();
    await list.more();
    await list.reload({ tell: true });
    expect(told.slice(2)).toEqual([true, true]);
  });
});
