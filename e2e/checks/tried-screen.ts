import { expect, type Page } from '@playwright/test';
import { layLine, settled, type Fault } from './line.ts';

/** A screen that is opened again and again, from a plain page to which each visit returns. */
export class TriedScreen {
  /** What is wrong, each with the step in which it was seen. */
  readonly found: string[] = [];
  private step = 'start';
  private readonly page: Page;
  private readonly address: string;
  private readonly below;

  constructor(page: Page, address: string) {
    this.page = page;
    this.address = address;
    this.below = page.locator('app-not-found');
    page.on('pageerror', ({ message }) => this.note(message));
    page.on('console', (message) => {
      if (message.type() === 'error') this.note(`${message.text()} ${message.location().url}`);
    });
    page.on('request', (request) => {
      if (new URL(request.url()).hostname === 'elsewhere.example') this.note('calls another site');
    });
  }

  async start(): Promise<void> {
    await layLine(this.page);
    await this.page.goto('/exception/404');
    await expect(this.below).toBeVisible();
    await settled(this.page);
  }

  note(text: string): void {
    // The tests cause these messages: scripts in a document's frame or in a text that is being cleaned of
    // them, dialling without a finger, a sign-out.
    if (/sandboxed|inline event handler|user gesture|status of 401/.test(text)) return;
    this.found.push(`${this.step}: ${text.split('\n')[0].slice(0, 300)}`);
  }

  /** Resolves when the screen stands; its answers may still be on their way. */
  async open(step: string, query: Record<string, string>, fault?: Fault): Promise<void> {
    this.step = step;
    const address = `${this.address}?${new URLSearchParams(query)}`;
    await this.page.evaluate(
      ([to, nextFault]) => {
        Object.assign(window.line, { fault: nextFault, told: [] });
        history.pushState({}, '', to);
        dispatchEvent(new PopStateEvent('popstate'));
      },
      [address, fault] as const,
    );
    await expect(this.below).toBeHidden();
  }

  /** Starts the app anew, with the screen as its first one. */
  async restart(fault: Fault): Promise<void> {
    this.step = `start, ${fault}`;
    await this.page.addInitScript((next) => (window.line.fault = next), fault);
    await this.page.goto(this.address);
  }

  async leave(): Promise<void> {
    await this.page.goBack();
    await expect(this.below).toBeVisible();
  }

  /** The messages of this visit. */
  told(): Promise<string[]> {
    return this.page.evaluate(() => window.line.told);
  }

  text(): Promise<string> {
    return this.page.evaluate(() => {
      const pages = [...document.querySelectorAll<HTMLElement>('.ion-page')];
      return pages.find((one) => one.checkVisibility())?.innerText ?? '';
    });
  }

  /** The phone has its network again. */
  async lineReturns(): Promise<void> {
    await this.page.evaluate(() => {
      window.line.fault = undefined;
      dispatchEvent(new Event('online'));
    });
  }

  /** The lines that the screen shows on a good line, but not now; numbers may have changed. */
  async missing(whole: string): Promise<string[]> {
    const lines = linesOf(await this.text());
    return linesOf(whole).filter((line) => !lines.includes(line));
  }

  /** The missing lines, but for what follows from an SMS: none is sent without a tap. */
  async stillMissing(whole: string): Promise<string[]> {
    return (await this.missing(whole)).filter((line) => line !== '秒后重新获取验证码');
  }

  /** Whether the user learns of it, or misses nothing but numbers, which may come later. */
  async tellsOfLoss(whole: string): Promise<boolean> {
    const text = await this.text();
    const waits = this.page.locator('ion-spinner:visible, ion-progress-bar:visible');
    return (
      !(await this.missing(whole)).length ||
      /失败|重试|重新加载|异常/.test(text) ||
      (await this.told()).length > 0 ||
      (await waits.count()) > 0
    );
  }
}

function linesOf(text: string): string[] {
  return text.replaceAll(/\d/g, '').split(/\s*\n\s*/);
}
