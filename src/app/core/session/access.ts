import {
  Directive,
  effect,
  inject,
  input,
  Service,
  signal,
  TemplateRef,
  ViewContainerRef,
} from '@angular/core';

/** What the user may do in the current corporation, as right codes. */
@Service()
export class Access {
  private readonly codes = signal<ReadonlySet<string>>(new Set());

  /** Replaces all codes. */
  setAbility(codes: readonly string[]): void {
    this.codes.set(new Set(codes));
  }

  can(code: string): boolean {
    return this.codes().has(code);
  }
}

/** Shows an element only while the user holds the right: `<ion-button *appCan="WendroRight.WORK_ADD">` */
@Directive({ selector: '[appCan]' })
export class Can {
  readonly appCan = input.required<string>();

  constructor() {
    const access = inject(Access);
    const template = inject(TemplateRef);
    const container = inject(ViewContainerRef);
    effect(() => {
      container.clear();
      if (access.can(this.appCan())) container.createEmbeddedView(template);
    });
  }
}
