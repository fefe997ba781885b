import { Component, computed, inject, input } from '@angular/core';
import { IonList } from '@ionic/angular/ion-list';
import { once } from '../core/pages/once';
import { PageRecord } from '../core/records/page-record';
import { Server } from '../core/server/server';
import { PickerRow } from '../shared/rows/picker-row';
import { SelectRow } from '../shared/rows/select-row';
import { TextAreaRow } from '../shared/rows/text-area-row';
import { TextRow } from '../shared/rows/text-row';
import type { CorpForm } from './corp-form';
import { PictureRow } from './picture-row';
import { RegionChoice } from './region-choice';

interface Entry<Code> {
  code: Code;
  name: string;
}

/** The rows of a corporation's form; further ones go inside and stand last. */
@Component({
  selector: 'app-corp-fields',
  imports: [IonList, PickerRow, PictureRow, SelectRow, TextAreaRow, TextRow],
  template: `
    @let fields = form().controls;
    <ion-list inset class="form">
      <app-picture-row
        label="企业LOGO"
        [control]="fields.logoImg"
        [maxBytes]="maxLogoBytes()"
        [stored]="logoImg()"
      />
      <app-text-row label="公司全称" required long [control]="fields.corpName" />
      <app-text-row label="公司简称" required [control]="fields.shortName" />
      <app-picker-row label="注册地区" required [control]="fields.region" (pick)="chooseRegion()" />
      <app-text-area-row
        label="详细地址"
        required
        [control]="fields.address"
        [lines]="2"
        [max]="100"
      />
      <app-text-row label="联系电话" required keyboard="tel" [control]="fields.telephone" />
      <app-select-row
        label="所属行业"
        required
        dialog
        [control]="fields.industry"
        [options]="industries() ?? []"
        (empty)="industryList.reload({ busy: true })"
      />
      <app-text-area-row label="主营业务" required [control]="fields.business" [lines]="2" />
      <app-select-row
        label="人员规模"
        required
        dialog
        [control]="fields.staffQty"
        [options]="staffSizes() ?? []"
        (empty)="staffSizeList.reload({ busy: true })"
      />
      <app-text-row label="官方网址" long keyboard="url" [control]="fields.website" />
      <ng-content />
    </ion-list>
  `,
})
export class CorpFields {
  private readonly server = inject(Server);
  private readonly regions = inject(RegionChoice);

  readonly form = input.required<CorpForm>();
  /** The logo that the corporation has already. */
  readonly logoImg = input<string>();
  readonly maxLogoBytes = input(Infinity);

  protected readonly industryList = this.load<string>('/api/uas/industry/list');
  protected readonly staffSizeList = this.load<number>('/api/uas/corp-registry/staff-size/list');
  protected readonly industries = computed(() =>
    this.industryList.data()?.map(({ code, name }) => ({ value: code, label: name })),
  );
  protected readonly staffSizes = computed(() =>
    this.staffSizeList.data()?.map(({ code, name }) => ({ value: Number(code), label: name })),
  );

  private load<Code>(address: string): PageRecord<Entry<Code>[]> {
    const entries = new PageRecord<Entry<Code>[]>((options) => this.server.get(address, options));
    void entries.open();
    return entries;
  }

  protected readonly chooseRegion = once(() => this.regions.chooseRegion(this.form().controls));
}
