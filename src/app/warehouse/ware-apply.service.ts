import { inject, Service } from '@angular/core';
import { path, Server, type CallOptions } from '../core/server';
import type { Page, Pager } from '../core/server-reply';
import { UserService } from '../core/user.service';
import { localDate } from '../core/utils';
import {
  WareApplyStatus,
  type WareApplyDto,
  type WareApplyInfo,
  type WareApplyQuery,
  type WareReceipt,
} from './ware-apply';

const root = '/api/wms/ware-apply';

/** The requests for spare parts. */
@Service()
export class WareApplyService {
  private readonly server = inject(Server);
  private readonly userInfo = inject(UserService).userInfo;

  queryList(query: WareApplyQuery & Pager, options?: CallOptions) {
    return this.server.post<Page<WareApplyDto>>(`${root}/query`, query, options);
  }

  getApply(id: string, options?: CallOptions) {
    return this.server.get<WareApplyInfo>(path`/api/wms/ware-apply/view/${id}`, options);
  }

  addApply(workId: string, apply: object) {
    return this.server.post<unknown>(`${root}/add`, apply, {
      busy: true,
      found: async (since) => {
        const reply = await this.queryList({ workId, pageNum: 1, pageSize: 20 });
        const { userId } = this.userInfo();
        // The server's times may have no fractions, and its clock isn't the phone's.
        const isNew = ({ requester, requestTime }: WareApplyDto) =>
          `${requester}` === userId && localDate(requestTime).getTime() > since - 5000;
        return reply && (reply.data?.list?.some(isNew) ? true : null);
      },
    });
  }

  /** Sends a request that wasn't approved once more, changed. */
  editApply(id: string, apply: object) {
    return this.server.post<unknown>(`${root}/editSubmit`, apply, {
      busy: true,
      found: async () => {
        const reply = await this.getApply(id);
        const status = reply?.data?.wareApplyDto?.requestStatus;
        const waits = status !== undefined && Number(status) !== REQUEST_NOT_APPROVED;
        return reply && (waits || null);
      },
    });
  }

  receive(receipt: WareReceipt) {
    return this.server.post<unknown>(`${root}/receive`, receipt, {
      busy: true,
      found: async () => {
        const reply = await this.getApply(receipt.mainId);
        const signed = reply?.data?.wareApplyReceiveDetailDtoList?.filter(
          (one) => one.signed === 'Y' && [receipt.detailIdList].flat().includes(`${one.id}`),
        );
        return reply && (signed?.length ? true : null);
      },
    });
  }

  cancel(id: string) {
    return this.server.get(path`/api/wms/ware-apply/cancel/${id}`, { busy: true });
  }
}

const { REQUEST_NOT_APPROVED } = WareApplyStatus;
