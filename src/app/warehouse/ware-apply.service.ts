import { inject, Service } from '@angular/core';
import { path, Server, type CallOptions } from '../core/server';
import type { Page, Pager } from '../core/server-reply';
import { UserService } from '../core/user.service';
import { localDate } from '../core/utils';
import {
  WareApplyStatus,
  type DepotDetail,
  type PreparedWareApply,
  type WareApplyDto,
  type WareApplyInfo,
  type WareApplyQuery,
  type WareReceipt,
  type WorkWareItemLink,
} from './ware-apply';
import { WareApplyDraft } from './ware-apply-draft';

const { REQUEST_CANCEL, REQUEST_NOT_APPROVED } = WareApplyStatus;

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

  /** A new request as the server prepares it for an order. */
  async getInitData(workId: string, options?: CallOptions) {
    const reply = await this.server.get<PreparedWareApply>(
      path`/api/wms/ware-apply/addInit/${workId}`,
      options,
    );
    const apply = reply?.data;
    return reply && { data: apply && new WareApplyDraft(apply, apply.workWareItemLinkDtoList) };
  }

  /** A request that wasn't approved, to be changed. */
  async getEdited(id: string, options?: CallOptions) {
    const reply = await this.server.get<WareApplyInfo & PreparedWareApply>(
      path`/api/wms/ware-apply/edit/${id}`,
      options,
    );
    const { wareApplyDto, wareApplyDetailList, workWareItemLinkDtoList } = reply?.data ?? {};
    const lines = wareApplyDetailList ?? [];
    const wares = workWareItemLinkDtoList ?? [];
    return reply && { data: wareApplyDto ? new WareApplyDraft(wareApplyDto, wares, lines) : null };
  }

  getDepot(id: string) {
    const url = path`/api/wms/define-depot/${id}`;
    return this.server.get<DepotDetail>(url, { needed: true, tell: true });
  }

  /** The wares of an order, with what the depot has of them. */
  getDepotWare(workId: string, receiveDepotId: string) {
    const query = new URLSearchParams({ workId, receiveDepotId });
    return this.server.get<WorkWareItemLink[]>(`${root}/get-depot-ware?${query}`, {
      needed: true,
      tell: true,
    });
  }

  addApply(workId: string, apply: object) {
    return this.server.post<unknown>(`${root}/add`, apply, {
      busy: true,
      found: async (since) => {
        const reply = await this.queryList({ workId, pageNum: 1, pageSize: 20 });
        const { userId } = this.userInfo();
        const isNew = ({ requester, requestTime }: WareApplyDto) =>
          `${requester}` === userId && localDate(requestTime).getTime() >= since;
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
    return this.server.get<unknown>(path`/api/wms/ware-apply/cancel/${id}`, {
      busy: true,
      found: async () => {
        const reply = await this.getApply(id);
        const status = reply?.data?.wareApplyDto?.requestStatus;
        return reply && (Number(status) === REQUEST_CANCEL ? true : null);
      },
    });
  }
}
