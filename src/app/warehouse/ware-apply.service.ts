import { inject, Service } from '@angular/core';
import { Deliveries } from '../core/sending/deliveries';
import { newIn, nowTrue, type Proof } from '../core/sending/delivery';
import { path, Server, type CallOptions } from '../core/server/server';
import type { Page, Pager } from '../core/server/server-reply';
import { UserService } from '../core/session/user.service';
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

const { REQUEST_WAIT_APPROVE, REQUEST_APPROVED, REQUEST_CANCEL } = WareApplyStatus;

const root = '/api/wms/ware-apply';

/** The requests for spare parts. */
@Service()
export class WareApplyService {
  private readonly server = inject(Server);
  private readonly deliveries = inject(Deliveries);
  private readonly user = inject(UserService);

  queryList(query: WareApplyQuery & Pager, options?: CallOptions) {
    return this.server.post<Page<WareApplyDto>>(`${root}/query`, query, options);
  }

  getApply(id: string, options?: CallOptions) {
    return this.server.get<WareApplyInfo>(root + path`/view/${id}`, options);
  }

  /** A new request as the server prepares it for an order. */
  async getInitData(workId: string, options?: CallOptions) {
    const reply = await this.server.get<PreparedWareApply>(
      root + path`/addInit/${workId}`,
      options,
    );
    const apply = reply?.data;
    return reply && { data: apply && new WareApplyDraft(apply, apply.workWareItemLinkDtoList) };
  }

  /** A request that wasn't approved, to be changed. */
  async getEdited(id: string, options?: CallOptions) {
    const reply = await this.server.get<WareApplyInfo & PreparedWareApply>(
      root + path`/edit/${id}`,
      options,
    );
    const { wareApplyDto, wareApplyDetailList, workWareItemLinkDtoList } = reply?.data ?? {};
    const lines = wareApplyDetailList ?? [];
    const wares = workWareItemLinkDtoList ?? [];
    return reply && { data: wareApplyDto ? new WareApplyDraft(wareApplyDto, wares, lines) : null };
  }

  getDepot(id: string, options: CallOptions) {
    return this.server.get<DepotDetail>(path`/api/wms/define-depot/${id}`, options);
  }

  /** The wares of an order, with what the depot has of them. */
  getDepotWare(workId: string, receiveDepotId: string, options: CallOptions) {
    const query = new URLSearchParams({ workId, receiveDepotId });
    return this.server.get<WorkWareItemLink[]>(`${root}/get-depot-ware?${query}`, options);
  }

  async addApply(apply: object, options: CallOptions) {
    return (await this.server.post(`${root}/add`, apply, options)) && true;
  }

  /** A new request has arrived when the order has another one of this user. */
  isAdded(workId: string): Proof<unknown, true, unknown> {
    return newIn(
      async (_, options) => {
        const reply = await this.queryList({ workId, pageNum: 1, pageSize: 20 }, options);
        // On a bad line it isn't known at once whose requests count.
        return reply && this.user.userId() ? (reply.data?.list ?? []) : undefined;
      },
      ({ id }) => id,
      ({ requester }) => `${requester}` === this.user.userId(),
    );
  }

  /** Sends a request that wasn't approved once more, changed. */
  async editApply(apply: object, options: CallOptions) {
    return (await this.server.post(`${root}/editSubmit`, apply, options)) && true;
  }

  /** A change has arrived when the request waits for approval again, which only its requester can cause. */
  isEdited(id: string): Proof<unknown, true, unknown> {
    return this.isIn(id, REQUEST_WAIT_APPROVE, REQUEST_APPROVED);
  }

  async receive(receipt: WareReceipt, options: CallOptions) {
    return (await this.server.post(`${root}/receive`, receipt, options)) && true;
  }

  isReceived(id: string) {
    return newIn(
      async (_: WareReceipt, options) => {
        const reply = await this.getApply(id, options);
        const sent = reply?.data?.wareApplyReceiveDetailDtoList ?? [];
        return reply && sent.filter(({ signed }) => signed === 'Y');
      },
      (ware) => `${ware.id}`,
      (ware, { detailIdList }) => [detailIdList].flat().includes(`${ware.id}`),
    );
  }

  cancel(id: string) {
    const url = root + path`/cancel/${id}`;
    return this.deliveries.run(
      url,
      {},
      async (_, options) => (await this.server.get(url, options)) && true,
      this.isIn(id, REQUEST_CANCEL),
    );
  }

  private isIn(id: string, ...states: number[]) {
    return nowTrue(async (_, options) => {
      const status = (await this.getApply(id, options))?.data?.wareApplyDto?.requestStatus;
      return status === undefined ? undefined : states.includes(Number(status));
    });
  }
}
