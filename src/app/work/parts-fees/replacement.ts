import { signal } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import type { AttachmentFile } from '../../core/files/file';
import { FormValidators } from '../../core/forms/form-validators';
import { toKeep } from '../../shared/attachments/unsent';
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
    this.wareName.addValidators(FormValidators.rule('物料名称不能为空'));
    this.texts = textsOf(part);
    this.quantity = signal(part.quantity);
  }

  /** Adds the part that was taken out. It is of the same kind, unless `known` says otherwise. */
  addRecycled(known: Partial<WarePart> = this.texts.getRawValue(), photos: AttachmentFile[] = []) {
    const validators = FormValidators.rule(
      '回收物料照片不能为空',
      (files: AttachmentFile[]) => !files.length,
    );
    const photo = new FormControl(photos, { nonNullable: true, validators });
    this.recycled.set({ texts: textsOf(known), photo });
  }

  /** What is sent. The old part, if there is one, must have its photo by then. */
  toDto(): WareReplaceDto {
    const { used, recycled, photos } = this.toDraft();
    if (!recycled) return { wareUsed: used, wareRecycle: null };
    const broken = { status: 2, statusName: '待修', recyclePhoto: photos[0].id };
    return { wareUsed: used, wareRecycle: { ...used, ...recycled, ...broken } };
  }

  toDraft(): ReplacementDraft {
    const { part, wareName, texts, quantity } = this;
    const recycled = this.recycled();
    return {
      used: {
        ...part,
        ...texts.getRawValue(),
        wareName: wareName.value,
        quantity: quantity(),
      },
      recycled: recycled?.texts.getRawValue(),
      photos: recycled ? toKeep(recycled.photo) : [],
    };
  }

  static ofDraft({ used, recycled, photos }: ReplacementDraft): Replacement {
    const replacement = new Replacement(used);
    if (recycled) replacement.addRecycled(recycled, photos);
    return replacement;
  }
}

/** What has been entered, as it outlives the app. */
export interface ReplacementDraft {
  used: WarePart;
  recycled?: Partial<WarePart>;
  photos: AttachmentFile[];
}

/** A part in good condition of which nothing else is known yet. */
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
