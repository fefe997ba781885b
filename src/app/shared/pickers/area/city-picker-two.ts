import { Component, inject, input, signal, type OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { locationOutline } from 'ionicons/icons';
import { MessageService } from '../../../core/pages/message.service';
import { once } from '../../../core/pages/once';
import { overlayClose } from '../../../core/pages/overlays';
import { BaiduMapService } from '../../../core/place/map.service';
import { path, Server } from '../../../core/server/server';
import { ModalHeader } from '../../pages/modal-header';
import { PickList } from '../pick-list';
import { PickedChips } from '../picked-chips';
import { areaPath, areasOf, type Area, type AreaOption, type AreaPath } from './area';

/** The area to be found: by its code, or by the names that a position comes with. */
type Wanted = { areaCode: string } | Record<'provinceName' | 'cityName' | 'districtName', string>;

/** Areas to choose from, and those that they lie in. */
interface Listed {
  above: readonly Area[];
  areas: readonly AreaOption[];
}

/** Chooses an area on any level, or takes the one where the phone is. */
@Component({
  selector: 'vek-city-picker-two',
  imports: [IonButton, IonContent, IonIcon, ModalHeader, PickedChips, PickList],
  template: `
    <ion-header [modalTitle]="title()" (cancelled)="close()" (confirmed)="confirm()" />
    <ion-content #content>
      <header>
        {{ located() ? '定位到的位置' : '选择的位置' }}
        <ion-button fill="clear" aria-label="定位" (click)="locate()">
          <ion-icon slot="icon-only" [icon]="locationOutline" />
        </ion-button>
      </header>
      <app-picked-chips name="label" [rows]="chosen()" (removed)="remove($event)" />
      <app-pick-list
        key="value"
        name="label"
        [rows]="listed().areas"
        [picked]="chosen()[listed().above.length]"
        (pick)="choose($event); content.scrollToTop()"
      />
    </ion-content>
  `,
  styles: `
    header {
      display: flex;
      align-items: center;
      padding: var(--space-2) var(--space-4) 0;
    }
  `,
})
export class CityPickerTwo implements OnInit {
  private readonly server = inject(Server);
  private readonly map = inject(BaiduMapService);
  private readonly messages = inject(MessageService);

  readonly title = input('');
  /** The area chosen before, on whichever level. */
  readonly code = input('');
  readonly close = overlayClose<AreaPath>();

  private readonly untouched: readonly Area[] = [];
  /** From the province down, each in the one before. */
  protected readonly chosen = signal(this.untouched);
  protected readonly listed = signal<Listed>({ above: [], areas: [] });
  protected readonly located = signal(false);
  protected readonly locationOutline = locationOutline;
  private lists = 0;

  async ngOnInit(): Promise<void> {
    // First of all, so that there is something to choose from whatever fails later.
    await this.list(0);
    if (this.code()) await this.resolve({ areaCode: this.code() });
  }

  /** If the area chosen before hasn't come yet, this counts as cancelled, lest the form lose it. */
  protected confirm(): void {
    const presetMissing = this.code() && this.chosen() === this.untouched;
    this.close(presetMissing ? undefined : areaPath(this.chosen()));
  }

  protected choose(area: AreaOption): void {
    const { above } = this.listed();
    this.located.set(false);
    this.chosen.set([...above, area]);
    if (area.hasChildren && above.length < 2) void this.list(above.length + 1);
  }

  protected remove(area: Area): void {
    const level = this.chosen().indexOf(area);
    this.chosen.update((areas) => areas.slice(0, level));
    void this.list(level);
  }

  protected readonly locate = once(async () => {
    try {
      const here = await this.messages.loadingWhile(this.map.getPosInfo());
      if (!here) return;
      const { province, cityName, district } = here;
      await this.resolve({ provinceName: province, cityName, districtName: district });
    } catch (failure) {
      const refused = (failure as { code?: number }).code === 1;
      const advice = refused ? '请检查GPS是否正常开启。' : '请重试。';
      await this.messages.presentToast(`获取定位失败，${advice}`, 2000);
    }
  });

  /** Chooses the wanted area and lists its neighbours, unless the user has chosen meanwhile. */
  private async resolve(wanted: Wanted): Promise<void> {
    const before = this.chosen();
    const reply = await this.server.post<AreaPath>('/api/uas/area/get', wanted, { tell: true });
    const areas = reply?.data ? areasOf(reply.data) : [];
    if (!areas.length || this.chosen() !== before) return;
    this.chosen.set(areas);
    this.located.set('provinceName' in wanted);
    await this.list(areas.length - 1);
  }

  /** Lists a level within what is chosen above it; only the latest list counts. */
  private async list(level: number): Promise<void> {
    const list = ++this.lists;
    const above = this.chosen().slice(0, level);
    const within = above.at(-1)?.value ?? '';
    const address = [
      '/api/uas/area/province/list',
      path`/api/uas/area/city/list/${within}`,
      path`/api/uas/area/district/list/${within}`,
    ][level];
    const reply = await this.server.get<AreaOption[]>(address, { needed: true, tell: true });
    if (reply?.data && list === this.lists) this.listed.set({ above, areas: reply.data });
  }
}
