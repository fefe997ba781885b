import type { Page } from '@playwright/test';
import axe from 'axe-core';

declare global {
  interface Window {
    axe: typeof axe;
  }
}

/** Ionic's fields keep what they are made of out of `childNodes`. */
const source = axe.source.replaceAll(/([\w.]+)\.childNodes/g, '($1.__childNodes ?? $1.childNodes)');

/** What a screen reader can't tell or tells wrongly, and what is too pale to read in the sun. */
export async function listen(page: Page): Promise<string[]> {
  await page.evaluate(source);
  return page.evaluate(async () => {
    // Only values are looked at: the placeholders become some for the while.
    const empty = [...document.querySelectorAll<HTMLInputElement>(':placeholder-shown')];
    for (const field of empty) {
      const { color, opacity } = getComputedStyle(field, '::placeholder');
      field.style.color = `rgb(from ${color} r g b / ${opacity})`;
      field.value = field.placeholder;
    }
    const { violations } = await window.axe.run({
      resultTypes: ['violations'],
      runOnly: ['wcag2a', 'wcag2aa'],
      rules: {
        // The app's screens aren't zoomed.
        'meta-viewport': { enabled: false },
        // Phones have no keyboard to scroll with.
        'scrollable-region-focusable': { enabled: false },
      },
    });
    for (const field of empty) Object.assign(field, { value: '' }).style.color = '';
    return violations.flatMap(({ help, nodes }) =>
      nodes.map(({ html }) => `${help}: ${html.replace(/ (class|_ng\S+)="[^"]*"/g, '')}`),
    );
  });
}
