import { signal } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import type { AttachmentFile } from '../../core/file';
import { FormValidators } from '../../core/form-validators';
import type { WarePart, WareReplaceDto } from './ware-records';

/** A replaced part while it is entered. */
export class Replacement {
  readonly wareName;
  readonly texts;
  readonly quantity;
  /** The part that was taken out, once it has been added. Name and quantity are those of the new one. */
  readonly recycled = signal<RecycledPart | undefined>(undefined);

  /** `part`: from stock, or one to be typed. */
  constructor(readonly part: WarePart) {
    this.wareName = text(part.wareName);
    this.wareName.addValidators(FormValidators.required('物料名称'));
    this.texts = textsOf(part);
    this.quantity = signal(part.quantity);
  }

  addRecycled(): void {
    const photo = new FormControl<AttachmentFile[]>([], { nonNullable: true });
    this.recycled.set({ texts: textsOf(this.texts.getRawValue()), photo });
  }

  /** Once the old part, if there is one, has its photo. */
  toDto(): WareReplaceDto {
    const { part, wareName, texts, quantity } = this;
    const wareUsed = {
      ...part,
      ...texts.getRawValue(),
      wareName: wareName.value,
      quantity: quantity(),
    };
    const recycled = this.recycled();
    const wareRecycle = recycled && {
      ...wareUsed,
      ...recycled.texts.getRawValue(),
      status: 2,
      statusName: '待修',
      recyclePhoto: recycled.photo.value[0].id,
    };
    return { wareUsed, wareRecycle: wareRecycle ?? null };
  }
}

/** A good part of which nothing is known yet. */
export function typedPart(workId: string): WarePart {
  const open = { ifWmsDemander: false, modelId: null, brandId: null, spec: '', barcode: '' };
  return { ...open, workId, wareName: '', quantity: 1, status: 1, statusName: '良品' };
}

interface RecycledPart {
  texts: ReturnType<typeof textsOf>;
  photo: FormControl<AttachmentFile[]>;
}

function textsOf({ brandName = '', modelName = '', sn = '' }: Partial<WarePart>) {
  return new FormGroup({ brandName: text(brandName), modelName: text(modelName), sn: text(sn) });
}

function text(value: string) {
  return new FormControl(value, { nonNullable: true });
}
