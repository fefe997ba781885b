import {
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
  type OnInit,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { overlayClose } from '../../core/overlays';
import { Server } from '../../core/server';
import { ModalHeader } from '../../shared/modal-header';
import { PickList } from '../../shared/pickers/pick-list';

/** A large class of devices, with one of its small ones. */
export interface DeviceClass {
  largeClassId: string;
  largeClassName: string;
  smallClassId?: string;
  smallClassName?: string;
}

interface SmallClass {
  id: string;
  name: string;
}

interface LargeClass extends SmallClass {
  deviceSmallClassDtoList?: SmallClass[];
}

@Component({
  selector: 'app-device-class-selector',
  imports: [IonContent, ModalHeader, PickList],
  template: `
    <ion-header
      modalTitle
      [ready]="!!large() && (canChooseHeader() || !!small())"
      (cancelled)="close()"
      (confirmed)="choose(small())"
    />
    <ion-content [scrollY]="false">
      <div class="columns">
        <nav>
          @for (one of classes(); track one.id) {
            <button type="button" [class.on]="one === large()" (click)="large.set(one)">
              {{ one.name }}
            </button>
          }
        </nav>
        <app-pick-list
          key="id"
          name="name"
          [rows]="large()?.deviceSmallClassDtoList ?? []"
          [picked]="small()"
          (pick)="choose($event)"
        />
      </div>
    </ion-content>
  `,
  styles: `
    .columns {
      display: grid;
      grid-template-columns: 1fr 2fr;
      height: 100%;
    }

    .columns > * {
      overflow-y: auto;
    }

    nav {
      background: var(--ion-item-background);
    }

    button {
      width: 100%;
      min-height: 48px;
      padding: var(--space-2);
      background: none;
      color: var(--ion-text-color);
      font-size: var(--text-md);
    }

    .on {
      background: var(--ion-background-color);
      color: var(--ion-color-primary);
      font-weight: 600;
    }
  `,
})
export class DeviceClassSelector implements OnInit {
  private readonly server = inject(Server);
  readonly selectedDeviceClass = input<Partial<DeviceClass>>();
  /** The demander whose classes are offered. */
  readonly corpId = input<string | number>();
  /** Whether a large class alone will do. */
  readonly canChooseHeader = input(false);
  readonly close = overlayClose<DeviceClass>();

  protected readonly classes = signal<readonly LargeClass[]>([]);
  protected readonly large = linkedSignal(() => {
    const preset = this.selectedDeviceClass()?.largeClassId;
    return this.classes().find(({ id }) => id === preset) ?? this.classes().at(0);
  });
  /** The preset, while its large class is shown; a tap on any other closes the picker. */
  protected readonly small = computed(() => {
    const preset = this.selectedDeviceClass()?.smallClassId;
    const listed = this.canChooseHeader() ? [] : this.large()?.deviceSmallClassDtoList;
    return listed?.find(({ id }) => id === preset);
  });

  async ngOnInit(): Promise<void> {
    const reply = await this.server.post<LargeClass[] | null>('/api/device/device-class/list', {
      corpId: this.corpId(),
    });
    this.classes.set(reply?.data ?? []);
  }

  protected choose(small?: SmallClass): void {
    const large = this.large();
    if (!large) return;
    this.close({
      largeClassId: large.id,
      largeClassName: large.name,
      smallClassId: small?.id,
      smallClassName: small?.name,
    });
  }
}
