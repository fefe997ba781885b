import { inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { choice, text } from '../../core/forms/form-fields';
import { FormValidators } from '../../core/forms/form-validators';
import { once } from '../../core/pages/once';
import { asPage, Overlays } from '../../core/pages/overlays';
import { keepLoading } from '../../core/records/keep-loading';
import { type CallOptions, path, Server } from '../../core/server/server';
import { UserService } from '../../core/session/user.service';
import { localDate } from '../../core/texts/utils';
import { underWay } from '../../shared/forms/form-waits';
import type { ServiceBranch } from '../../shared/pickers/service-branch-picker';
import type { SupplementRecord, WorkRequest } from './work-request';

const { required } = FormValidators;

/** What an engineer adds to a request whose job he has already done. */
export class SupplementFields {
  private readonly server = inject(Server);
  private readonly overlays = inject(Overlays);
  private readonly userService = inject(UserService);

  readonly form = new FormGroup({
    dispatchTime: text(required('提单日期')),
    serviceBranch: choice<ServiceBranch>(required('服务网点')),
  });

  constructor() {
    void underWay(
      this.form,
      keepLoading((options) => this.queryBranchByUserId(options)),
    );
  }

  private async queryBranchByUserId(options: CallOptions): Promise<void> {
    const userId = this.userService.userId();
    const reply = await this.server.get<ServiceBranch[] | null>(
      path`/api/wendro/service-branch/user/${userId ?? ''}`,
      options,
    );
    const first = reply?.data?.at(0);
    const { serviceBranch } = this.form.controls;
    if (first && !serviceBranch.value) serviceBranch.setValue(first);
  }

  readonly chooseServiceBranch = once(async () => {
    const { serviceBranch } = this.form.controls;
    const { ServiceBranchPicker } = await import('../../shared/pickers/service-branch-picker');
    const chosen = await this.overlays.openModal(
      ServiceBranchPicker,
      {
        userId: this.userService.userId(),
        selectedServiceBranch: serviceBranch.value ?? undefined,
      },
      asPage,
    );
    if (!chosen) return;
    serviceBranch.markAsDirty();
    serviceBranch.setValue(chosen);
  });

  /** Makes the record that is sent; some fields of the `request` may be missing in it. */
  toRecord(
    { serials, deviceDescription, fileList }: WorkRequest,
    known: Pick<SupplementRecord, 'workSysType' | 'serial' | 'demanderCorpName'>,
  ): SupplementRecord {
    const { dispatchTime, serviceBranch } = this.form.getRawValue();
    return {
      ...known,
      serials: serials || null,
      deviceDescription: deviceDescription ?? undefined,
      fileList: fileList?.length ? fileList : undefined,
      helpNames: null,
      serviceCorp: this.userService.corpId(),
      dispatchTime: dispatchTime && localDate(dispatchTime).toISOString(),
      serviceBranch: serviceBranch?.branchId ?? null,
      assignEngineerList: [{ userId: this.userService.userId() }],
      fileConfigListMap: {},
    };
  }
}
