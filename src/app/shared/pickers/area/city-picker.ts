import {
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
  type OnInit,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { chevronForward } from 'ionicons/icons';
import { overlayClose } from '../../../core/pages/overlays';
import { PageRecord } from '../../../core/records/page-record';
import { path, Server } from '../../../core/server/server';
import { ModalHeader } from '../../pages/modal-header';
import { RecordLoading } from '../../pages/record-loading';
import { PickList } from '../pick-list';
import { areaPath, areasOf, type Area, type AreaNode, type AreaPath } from './area';

/** Steps down from the provinces to a city or district; the labels on top lead back. */
@Component({
  selector: 'vek-city-picker',
  imports: [IonButton, IonContent, IonIcon, ModalHeader, PickList, RecordLoading],
  template: `
    <ion-header
      modalTitle="请选择"
      confirmText="完成"
      [ready]="ready()"
      (cancelled)="close()"
      (confirmed)="close(result())"
    />
    <ion-content #content>
      <nav>
        @for (label of labels(); track $index) {
          @if ($index) {
            <ion-icon color="medium" [icon]="chevronForward" />
          }
          <ion-button
            fill="clear"
            [color]="$index === shown() || $index === awaited() ? 'primary' : 'dark'"
            (click)="show($index)"
          >
            {{ label }}
          </ion-button>
        }
      </nav>
      <app-record-loading [record]="tree" />
      <app-pick-list
        key="value"
        name="label"
        [rows]="rows()"
        [picked]="chosen()[shown()]"
        (pick)="choose($event); content.scrollToTop()"
      />
    </ion-content>
  `,
  styles: `
    nav {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      padding: var(--space-2) var(--space-3) 0;
    }
  `,
})
export class CityPicker implements OnInit {
  private readonly server = inject(Server);

  /** The area chosen before, on whichever level. */
  readonly code = input('');
  /** How deep the choice goes: 1 province, 2 city, 3 district. */
  readonly level = input<1 | 2 | 3>(3);
  readonly close = overlayClose<AreaPath>();

  /** The provinces, with all areas in them. */
  protected readonly tree = new PageRecord<AreaNode[]>(async (options) => {
    const reply = await this.server.get<AreaNode[]>('/api/uas/area/list', options);
    if (reply && this.code()) void this.showPreset();
    return reply;
  });
  /** From the province down, each in the one before. */
  protected readonly chosen = signal<readonly Area[]>([]);
  private readonly touched = signal(false);
  /** The level whose areas are listed. */
  protected readonly shown = signal(0);
  /** The level that comes next, until the user goes to one himself. */
  protected readonly awaited = linkedSignal(() => this.chosen().length);

  protected readonly rows = computed(() =>
    this.chosen()
      .slice(0, this.shown())
      .reduce(
        (areas, { value }) => areas.find((one) => one.value === value)?.children ?? [],
        this.tree.data() ?? [],
      ),
  );
  protected readonly labels = computed(() => {
    const chosen = this.chosen();
    return [this.code() ? '' : '请选择省份/地区', '请选择城市', '请选择区/县']
      .slice(0, Math.min(chosen.length + 1, this.level()))
      .map((prompt, level) => chosen[level]?.label ?? prompt);
  });
  /** A district is never needed. */
  protected readonly ready = computed(
    () => this.touched() && this.chosen().length >= Math.min(this.level(), 2),
  );
  protected readonly result = computed(() => areaPath(this.chosen()));
  protected readonly chevronForward = chevronForward;

  ngOnInit(): void {
    void this.tree.open();
  }

  private async showPreset(): Promise<void> {
    const preset = await this.server.get<AreaPath>(path`/api/uas/area/${this.code()}`, {
      needed: true,
      tell: true,
    });
    if (!preset?.data || this.touched()) return;
    const areas = areasOf(preset.data).slice(0, this.level());
    this.chosen.set(areas);
    this.shown.set(Math.max(areas.length - 1, 0));
  }

  protected show(level: number): void {
    this.shown.set(level);
    this.awaited.set(level);
  }

  protected choose(area: Area): void {
    this.touched.set(true);
    this.chosen.update((areas) => [...areas.slice(0, this.shown()), area]);
    this.shown.update((level) => Math.min(level + 1, this.level() - 1));
  }
}
