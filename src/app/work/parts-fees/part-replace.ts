import { Component, inject, input, signal, type OnInit } from '@angular/core';
import { FormArray, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { arrowDownCircle, arrowUpCircle, trashOutline } from 'ionicons/icons';
import { live } from '../../core/forms/live';
import { MessageService } from '../../core/pages/message.service';
import { once } from '../../core/pages/once';
import { overlayClose, Overlays } from '../../core/pages/overlays';
import { FormDraft } from '../../core/sending/form-draft';
import { submission } from '../../core/sending/submission';
import { FileUpload } from '../../shared/attachments/file-upload';
import { NumberInput } from '../../shared/controls/number-input';
import { FormCheck } from '../../shared/forms/form-check';
import { SubmitFooter } from '../../shared/forms/submit-footer';
import { ModalHeader } from '../../shared/pages/modal-header';
import { ReadRow } from '../../shared/rows/read-row';
import { TextRow } from '../../shared/rows/text-row';
import { HeadRow } from './head-row';
import { Replacement, typedPart } from './replacement';
import { StockFacts } from './stock-facts';
import { WareReplaceService } from './ware-replace.service';

/** The engineer enters which parts he has fitted, and which he has taken out for them. */
@Component({
  selector: 'app-wendro-finish-part-unmanaged, app-wendro-finish-part-managed',
  imports: [
    FileUpload,
    HeadRow,
    IonBadge,
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    ModalHeader,
    NumberInput,
    ReactiveFormsModule,
    ReadRow,
    StockFacts,
    SubmitFooter,
    TextRow,
  ],
  template: `
    <ion-header modalTitle="物料更换" confirmText="" (cancelled)="close()" />
    <ion-content>
      @for (entry of list(); track entry) {
        @let texts = entry.texts.controls;
        <ion-list inset class="form">
          <app-head-row
            heading="物料更换信息"
            action="删除"
            [actionIcon]="trashOutline"
            (acted)="removeReplace(entry)"
          />
          <app-head-row heading="使用记录">
            <ion-icon color="success" [icon]="arrowDownCircle" />
          </app-head-row>
          @if (ifWmsDemander()) {
            <app-stock-facts [part]="entry.part" />
          } @else {
            <app-text-row
              label="物料名称"
              required
              hint="请输入物料名称"
              [control]="entry.wareName"
            />
            @for (field of typed; track field.name) {
              <app-text-row
                [control]="texts[field.name]"
                [hint]="'请输入' + field.label"
                [label]="field.label"
              />
            }
            <app-read-row label="物料状态">
              <ion-badge class="state state-70">良品</ion-badge>
            </app-read-row>
            <ion-item>
              <ion-label>数量</ion-label>
              <vek-number-input
                slot="end"
                minNumber="1"
                [number]="entry.quantity()"
                (complete)="entry.quantity.set($event)"
              />
            </ion-item>
          }

          @if (entry.recycled(); as recycled) {
            <app-head-row
              heading="回收记录"
              action="删除"
              [actionIcon]="trashOutline"
              (acted)="removeWareRecycleRecord(entry)"
            >
              <ion-icon color="warning" [icon]="arrowUpCircle" />
            </app-head-row>
            @if (ifWmsDemander()) {
              <app-stock-facts recycled [part]="entry.part" />
            } @else {
              <app-read-row label="物料名称" [value]="live(entry.wareName).value" />
              @for (field of typed; track field.name) {
                <app-text-row
                  [control]="recycled.texts.controls[field.name]"
                  [hint]="'请输入' + field.label"
                  [label]="field.label"
                />
              }
              <app-read-row label="物料状态">
                <ion-badge class="state state-flag">待修</ion-badge>
              </app-read-row>
              <app-read-row label="数量" [value]="entry.quantity()" />
            }
            <vek-file-upload
              itemName="回收物料照片"
              least="1"
              required
              [formControl]="recycled.photo"
              [multiple]="false"
            />
          } @else {
            <app-head-row heading="回收记录" action="添加" (click)="wareRecycleRecord(entry)">
              <ion-icon color="warning" [icon]="arrowUpCircle" />
            </app-head-row>
          }
        </ion-list>
      }
      <div class="actions">
        <ion-button fill="outline" (click)="addReplace()">新增更换</ion-button>
      </div>
    </ion-content>
    <ion-footer text="保存" [submit]="submit" />
  `,
  styles: `
    ion-content .actions {
      padding-bottom: var(--space-3);
    }

    ion-list + .actions {
      padding-top: 0;
    }
  `,
})
export class PartReplace implements OnInit {
  private readonly replaces = inject(WareReplaceService);
  private readonly messages = inject(MessageService);
  private readonly check = inject(FormCheck);
  private readonly overlays = inject(Overlays);

  readonly workId = input.required<string>();
  /** Whether the parts come from stock; else they are typed. */
  readonly ifWmsDemander = input(false);
  readonly demanderCorp = input('');
  /** The station that serves the order; its own store is offered first. */
  readonly serviceBranch = input('');
  readonly serviceBranchName = input('');
  readonly close = overlayClose<void>();

  protected readonly list = signal<readonly Replacement[]>([]);
  /** The phone may end the app while its camera takes the photo of an old part. */
  private readonly draft = new FormDraft(() => this.list().map((entry) => entry.toDraft()));

  protected readonly live = live;
  protected readonly typed = [
    { name: 'brandName', label: '品牌名称' },
    { name: 'modelName', label: '型号名称' },
    { name: 'sn', label: '序列号' },
  ] as const;
  protected readonly trashOutline = trashOutline;
  protected readonly arrowDownCircle = arrowDownCircle;
  protected readonly arrowUpCircle = arrowUpCircle;

  async ngOnInit(): Promise<void> {
    const kept = await this.draft.open(`parts ${this.workId()} ${this.ifWmsDemander()}`);
    this.list.update((list) => [...(kept ?? []).map(Replacement.ofDraft), ...list]);
  }

  protected readonly addReplace = once(async () => {
    const part = this.ifWmsDemander() ? await this.chooseFromStock() : typedPart(this.workId());
    if (part) this.list.update((list) => [...list, new Replacement(part)]);
  });

  private async chooseFromStock() {
    const { WareSelector } = await import('./ware-selector');
    return this.overlays.openModal(WareSelector, {
      workId: this.workId(),
      demanderCorp: this.demanderCorp(),
      depotId: this.serviceBranch(),
      depotName: this.serviceBranchName(),
      replaceList: this.list().map(({ part }) => part),
      title: '物料列表',
    });
  }

  protected async removeReplace(entry: Replacement): Promise<void> {
    if (!(await this.messages.presentConfirm('确定删除该记录!'))) return;
    this.list.update((list) => list.filter((one) => one !== entry));
  }

  protected wareRecycleRecord(entry: Replacement): void {
    if (entry.wareName.value) entry.addRecycled();
    else void this.messages.presentToast('请输入使用记录的物料名称');
  }

  protected async removeWareRecycleRecord({ recycled }: Replacement): Promise<void> {
    const hasPhoto = !!recycled()?.photo.value.length;
    if (hasPhoto && !(await this.messages.presentConfirm('确定删除该回收记录!'))) return;
    recycled.set(undefined);
  }

  protected readonly submit = submission(this.draft, {
    check: async () => {
      const list = this.list();
      if (!list.length) void this.messages.presentToast('请新增更换');
      /** In the order in which a save names what is missing. */
      const form = new FormGroup({
        names: new FormArray(list.map(({ wareName }) => wareName)),
        photos: new FormArray(list.flatMap(({ recycled }) => recycled()?.photo ?? [])),
      });
      return !!list.length && this.check.passes(form);
    },
    read: () => ({
      ifWmsDemander: this.ifWmsDemander(),
      wareReplaceDtoList: this.list().map((entry) => ({
        ...entry.toDto(),
        ifWmsDemander: this.ifWmsDemander() || undefined,
      })),
    }),
    send: (wares, options) => this.replaces.add(wares, options),
    proof: () => this.replaces.added(this.workId()),
    next: () => this.close(),
  });
}
