import { inject, Pipe, SecurityContext, type PipeTransform } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';

/**
 * The server's markup without whatever could run a script: `<div [innerHTML]="text | safeHtml">`
 * Its links open in the browser: inside the app they would take its place.
 */
@Pipe({ name: 'safeHtml' })
export class SafeHtmlPipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(markup: string | null | undefined): string {
    const safe = this.sanitizer.sanitize(SecurityContext.HTML, markup ?? '') ?? '';
    return safe.replaceAll('<a ', '<a target="_blank" ');
  }
}
