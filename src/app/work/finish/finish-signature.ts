import { computed, inject, signal } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { fileUrl } from '../../core/files/file-url';
import { FormValidators } from '../../core/forms/form-validators';
import { live } from '../../core/forms/live';
import { AuditResult } from '../../core/orders/work-order';
import { once } from '../../core/pages/once';
import { Overlays } from '../../core/pages/overlays';
import type { WorkDetail } from '../work-record';
import type { FinishSignatureRecord } from './finish-record';
import { SignatureService } from './signature.service';

const { PASS, REFUSE, SUPPLEMENT } = AuditResult;

export interface SignatureContext {
  contactPhone(): string | null;
  /** The demander wants the customer to sign. */
  requireSign(): boolean;
}

/** The customer's signature, from the pad or as he gave it on this phone a few days ago. */
export class FinishSignature {
  private readonly overlays = inject(Overlays);
  private readonly cache = inject(SignatureService);
  private readonly context: SignatureContext;
  /** The finished order that is being corrected; undefined while an order is being finished. */
  private readonly finished = signal<WorkDetail | undefined>(undefined);
  private existSignatureInStorage = false;
  /** Whether the pad has been used: what was decided there stays. */
  private isDecided = false;
  private isDrawn = false;

  readonly form = new FormGroup({
    status: new FormControl<string | null>(null, FormValidators.required('客户签名')),
    description: new FormControl('', { nonNullable: true }),
    image: new FormControl('', { nonNullable: true }),
  });
  private readonly entered = computed(() => live(this.form).getRawValue());
  readonly image = computed(() => this.entered().image ?? '');
  /** Why there is none; empty if it was already to be supplied later. */
  readonly statusName = computed(() => {
    const { status } = this.entered();
    if (status === REFUSE) return '无签名';
    return status === SUPPLEMENT && !this.finished()?.signatureStatus ? '补签' : '';
  });
  /** Where the order's own signature is shown; empty without one. */
  readonly signatureUrl = computed(() => {
    const { signature } = this.finished() ?? {};
    return signature && `${signature}` !== '0' ? fileUrl(signature) : '';
  });

  constructor(context: SignatureContext) {
    this.context = context;
  }

  /** For an order that is being finished, or for a `finished` one. */
  open(finished?: WorkDetail): void {
    this.finished.set(finished);
    this.existSignatureInStorage = this.isDecided = this.isDrawn = false;
    this.showStored();
    this.phoneChange();
  }

  /** What was kept of the form has been put back. */
  restored(): void {
    const { status, image } = this.form.getRawValue();
    this.isDrawn = !!image && image !== this.cachedImage();
    // A reason why there is none is the engineer's own, unless the order came with it.
    const isExcused = !image && !!status && status !== this.finished()?.signatureStatus;
    this.isDecided = this.isDrawn || isExcused;
    if (!status) this.phoneChange();
  }

  /** Another contact has another signature, unless this one was given just now. */
  phoneChange(): void {
    const finished = this.finished();
    const isOpen = !finished || finished.signatureStatus === SUPPLEMENT;
    if (isOpen && !this.isDecided) this.showCached();
  }

  private showCached(): void {
    const image = this.cachedImage();
    if (image) this.form.setValue({ status: PASS, description: '', image });
    else if (this.existSignatureInStorage) this.showStored();
    this.existSignatureInStorage = !!image;
  }

  private cachedImage(): string {
    const phone = this.context.contactPhone();
    return phone ? this.cache.getSignatureImg(phone) : '';
  }

  private showStored(): void {
    const { signatureStatus: status, signatureDescription: description } = this.finished() ?? {};
    this.form.reset({ status, description });
  }

  readonly presentModal = once(async () => {
    const work = this.finished();
    // An order that was entered afterwards may have no state yet: then everything can be chosen.
    const stored = work?.signatureStatus;
    if (stored === PASS) return;
    const { image, status, description } = this.form.getRawValue();
    const { SignaturePad } = await import('../../shared/signature/signature-pad');
    const result = await this.overlays.openModal(SignaturePad, {
      signatureBase64Img: image,
      signatureStatus: status ?? '',
      signatureDescription: description,
      requireSign: this.context.requireSign(),
      isForEdit: !!stored,
      signatureDescriptionBefore: work && reasonOf(work),
      enabled: !stored || stored === SUPPLEMENT,
    });
    if (!result) return;
    this.form.markAsDirty();
    this.isDecided = true;
    this.isDrawn = !!result.signatureBase64Img && (this.isDrawn || result.isDrew);
    this.form.setValue({
      status: result.signatureStatus,
      description: result.signatureDescription,
      image: result.signatureBase64Img,
    });
  });

  toRecord(): FinishSignatureRecord {
    const { status, description, image } = this.form.getRawValue();
    const stored = this.finished()?.signature;
    return {
      signature: stored && this.isDecided && !image ? 0 : stored,
      signatureStatus: status,
      signatureDescription: description,
      signatureBase64: image,
    };
  }

  /** Call it once the server has a new signature: the customer needn't sign again soon. */
  keepForNextTime(): void {
    const phone = this.context.contactPhone();
    if (phone && this.isDrawn)
      this.cache.refreshSignature(phone, this.image(), this.existSignatureInStorage);
  }
}

function reasonOf({ signatureStatus, signatureDescription = '' }: WorkDetail): string {
  if (signatureStatus === SUPPLEMENT) return `补签描述：${signatureDescription}`;
  return signatureStatus === REFUSE ? `无签名描述：${signatureDescription}` : '';
}
