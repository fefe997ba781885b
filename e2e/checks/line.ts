import type { Page } from '@playwright/test';

/** What becomes of the server's answers. */
export type Fault = 'lost' | 'null' | 'empty' | 'markup' | 'late' | 'dead' | 'ended';

/** Lies in the page between the app and the server. */
interface Line {
  /** Without one, the answers come as they are. */
  fault?: Fault;
  /** Calls without an answer so far. */
  open: number;
  /** What was sent to change something. */
  sent: string[];
  /** The messages that the user got. */
  told: string[];
  /** How many calls have learned that the session has ended. */
  ended: number;
  /** Lets the calls go on that are held up. */
  release(): void;
}

declare global {
  interface Window {
    line: Line;
    /** Set by a script that came as data. */
    hit?: true;
  }
}

export async function layLine(page: Page): Promise<void> {
  await page.addInitScript(() => {
    const script = '"><img src=x onerror="hit=true"><svg onload="hit=true">';
    const long = '很长的名称'.repeat(60);
    const answer = window.fetch.bind(window);
    const held: (() => void)[] = [];
    let failed = 0;

    const line: Line = {
      open: 0,
      sent: [],
      told: [],
      ended: 0,
      release: () => held.splice(0).forEach((goOn) => goOn()),
    };
    window.line = line;
    new MutationObserver((changes) => {
      for (const node of changes.flatMap(({ addedNodes }) => [...addedNodes])) {
        const { localName, message } = node as Element & { message?: string };
        if (['ion-toast', 'ion-alert'].includes(localName)) line.told.push(`${message}`);
      }
    }).observe(document, { childList: true, subtree: true });

    const withMarkup = (value: unknown): unknown => {
      if (typeof value === 'string') {
        return /[\u4e00-\u9fff]/.test(value) ? value + script + long : value;
      }
      if (Array.isArray(value)) return value.map(withMarkup);
      if (!value || typeof value !== 'object') return value;
      return Object.fromEntries(Object.entries(value).map(([key, one]) => [key, withMarkup(one)]));
    };
    const withoutRows = (data: unknown) => {
      if (Array.isArray(data)) return [];
      return data && typeof data === 'object' && 'list' in data ? { list: [], total: 0 } : data;
    };
    const changed = async (reply: Response, change: (data: unknown) => unknown) => {
      if (!reply.headers.get('Content-Type')?.includes('json')) return reply;
      const { data, ...rest } = await reply.json();
      return Response.json({ ...rest, data: change(data) });
    };
    const hold = () => new Promise<void>((goOn) => held.push(goOn));
    const fail = () => Promise.reject(new TypeError('Failed to fetch'));
    /** By turns: no line, no server behind it, and the page of a hotel's network. */
    const failures = [
      fail,
      () => new Response(null, { status: 502 }),
      () => new Response('<h1>Login to WiFi</h1>'),
    ];
    type Ask = () => Promise<Response>;
    const faults: Record<Fault, (ask: Ask, signedIn: boolean) => Promise<Response> | Response> = {
      lost: () => failures[failed++ % failures.length](),
      null: async (ask) => changed(await ask(), () => null),
      empty: async (ask) => changed(await ask(), withoutRows),
      markup: async (ask) => changed(await ask(), withMarkup),
      late: (ask) => hold().then(ask),
      dead: () => hold().then(fail),
      ended: (ask, signedIn) => {
        if (!signedIn) return ask();
        line.ended++;
        return new Response(null, { status: 401 });
      },
    };

    window.fetch = async (input, init) => {
      const { pathname, search } = new URL(`${input}`, location.href);
      const ask = () => answer(input, init);
      if (!pathname.startsWith('/api/')) return ask();
      if (!/\/(get|find|query|list|count|detail|match)/i.test(pathname)) {
        // The second tap may tell another time of day.
        const body = `${init?.body ?? ''}`.replaceAll(/\d{4}-\d\d-\d\dT[\d:.]+Z/g, '');
        line.sent.push(`${pathname}${search} ${body.slice(0, 300)}`);
      }
      const signedIn =
        new Headers(init?.headers).get('Authorization')?.startsWith('Bearer') ?? false;
      line.open++;
      try {
        const reply = await (line.fault ? faults[line.fault](ask, signedIn) : ask());
        // The call is open until all of its answer is there.
        return reply.body ? new Response(await reply.arrayBuffer(), reply) : reply;
      } finally {
        line.open--;
      }
    };

    /** What the app calls the server with, for the sake of its uploads: here it goes the same way. */
    class Call extends EventTarget {
      readonly upload = new EventTarget();
      readonly DONE = 4;
      readyState = 0;
      responseType = '';
      response: unknown;
      status = 0;
      statusText = '';
      responseURL = '';
      private readonly headers = new Headers();
      private readonly stop = new AbortController();
      private request = { method: '', url: '' };
      private received = '';

      open(method: string, url: string): void {
        this.request = { method, url };
      }

      setRequestHeader(name: string, value: string): void {
        this.headers.append(name, value);
      }

      getAllResponseHeaders(): string {
        return this.received;
      }

      abort(): void {
        this.stop.abort();
      }

      async send(body: BodyInit | null): Promise<void> {
        const { headers, request, stop } = this;
        const end = await window
          .fetch(request.url, { method: request.method, headers, body, signal: stop.signal })
          .then(async (reply) => {
            const { status, statusText, url: responseURL } = reply;
            const response = await (this.responseType === 'blob' ? reply.blob() : reply.text());
            this.received = [...reply.headers].map((header) => header.join(': ')).join('\n');
            Object.assign(this, { status, statusText, responseURL, response });
            return 'load';
          })
          .catch(() => 'error');
        this.readyState = this.DONE;
        if (!stop.signal.aborted) this.dispatchEvent(new ProgressEvent(end));
      }
    }
    Object.assign(window, { XMLHttpRequest: Call });
  });
}

/** Until nothing has been asked for some frames, and the app no longer says "wait". */
export async function settled(page: Page): Promise<void> {
  await page.waitForFunction(async () => {
    for (let frame = 0; frame < 3; frame++) {
      await new Promise(requestAnimationFrame);
      if (window.line.open || document.querySelector('ion-loading')) return false;
      // What a form asks for once its first rows are drawn may not be on its way yet.
      if (document.body.innerText.includes('加载中...')) return false;
    }
    return true;
  });
}
