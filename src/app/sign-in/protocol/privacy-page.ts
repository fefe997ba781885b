import { Component, inject, signal } from '@angular/core';
import { DomSanitizer, type SafeResourceUrl } from '@angular/platform-browser';
import { IonContent } from '@ionic/angular/ion-content';
import { environment } from '../../../environments/environment';
import { onPageOpen } from '../../core/pages/page-open';
import { ContentLoading } from '../../shared/controls/content-loading';
import { PageHeader } from '../../shared/pages/page-header';

/** The text of one protocol. */
@Component({
  selector: 'app-privacy',
  imports: [ContentLoading, IonContent, PageHeader],
  template: `
    <ion-header [pageTitle]="name()" />
    <ion-content [scrollY]="false">
      @if (address(); as address) {
        <vek-content-loading over [isLoading]="!isLoaded()" />
        <!-- At first the frame loads empty. -->
        <iframe
          #frame
          sandbox
          [src]="address"
          [title]="name()"
          (load)="isLoaded.set(!!frame.src)"
        ></iframe>
      }
    </ion-content>
  `,
  styles: `
    iframe {
      display: block;
      width: 100%;
      height: 100%;
      border: 0;
    }
  `,
})
export class PrivacyPage {
  private readonly sanitizer = inject(DomSanitizer);
  protected readonly name = signal('');
  protected readonly address = signal<SafeResourceUrl | undefined>(undefined);
  protected readonly isLoaded = signal(false);

  constructor() {
    onPageOpen(({ name = '', url = '', updateDate = '' }) => {
      this.name.set(name);
      this.isLoaded.set(false);
      const address = documentAddress(url, updateDate);
      this.address.set(address && this.sanitizer.bypassSecurityTrustResourceUrl(address));
    });
  }
}

/** Undefined when the path, which may come from anywhere, leads away from the server. */
export function documentAddress(url: string, updateDate: string): string | undefined {
  const server = new URL(environment.server_url, location.origin);
  const address = new URL(environment.server_url + url, location.origin);
  address.searchParams.set('updateDate', updateDate);
  return address.origin === server.origin ? address.href : undefined;
}
