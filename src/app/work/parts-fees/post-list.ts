import { Component, inject, input, linkedSignal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { amountIn } from '../../core/forms/entered-texts';
import { firstFailure } from '../../core/forms/first-failure';
import { MessageService } from '../../core/pages/message.service';
import { overlayClose } from '../../core/pages/overlays';
import { Server } from '../../core/server/server';
import { ModalHeader } from '../../shared/pages/modal-header';
import { SelectRow } from '../../shared/rows/select-row';
import { TextRow } from '../../shared/rows/text-row';
import type { WorkPost } from '../work-record';
import { HeadRow } from './head-row';
import { type Suggestion, SuggestionRows, Suggestions } from './suggestions';

const consignment = '3';

const postWays = [
  { value: '1', label: '快递' },
  { value: '2', label: '物流' },
  { value: consignment, label: '托运' },
];

/** Enters how things were sent for an order; like the fees, they go to the server with its form. */
@Component({
  selector: 'app-post-list',
  imports: [HeadRow, IonContent, IonList, ModalHeader, SelectRow, SuggestionRows, TextRow],
  template: `
    <ion-header
      modalTitle="邮寄单"
      confirmText="保存"
      (cancelled)="close()"
      (confirmed)="editPostSubmit()"
    />
    <ion-content>
      <ion-list inset>
        <app-head-row heading="邮寄单" action="＋添加" (acted)="addPost()" />
      </ion-list>
      @for (slip of slips(); track slip) {
        <ion-list inset class="form">
          <app-head-row
            action="删除"
            [heading]="'邮寄单(' + ($index + 1) + ')'"
            (acted)="deletePost(slip)"
          />
          <app-select-row
            label="邮寄方式"
            hint="请选择邮寄方式"
            dialog
            [control]="slip.postWay"
            [options]="postWays"
          />
          <app-text-row
            label="邮寄公司"
            hint="请输入或选择邮寄公司"
            takes="whole"
            [control]="slip.postCorpName"
            [max]="50"
            (ionInput)="slip.postCorps.search(slip.postCorpName.value)"
          />
          @if (slip.postCorps.shown()) {
            <app-suggestions
              heading="选择邮寄公司"
              [picked]="slip.postCorp"
              [rows]="slip.postCorps.rows()"
              (hidden)="slip.postCorps.hide()"
              (pick)="slip.selectPostCorp($event)"
            />
          }
          <app-text-row
            label="邮寄单号"
            hint="请输入邮寄单号"
            [control]="slip.postNumber"
            [max]="100"
          />
          <app-text-row
            label="邮寄费"
            hint="请输入邮寄费"
            keyboard="decimal"
            [control]="slip.postage"
            (ionBlur)="slip.checkFee()"
          />
        </ion-list>
      }
    </ion-content>
  `,
})
export class PostList {
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);

  readonly postList = input<readonly WorkPost[]>([]);
  /** Gives copies of the slips; those that it was given stay as they are. */
  readonly close = overlayClose<{ postList: WorkPost[] }>();

  protected readonly postWays = postWays;
  protected readonly slips = linkedSignal(() => this.postList().map((post) => this.slipOf(post)));

  protected addPost(): void {
    this.slips.update((slips) => [...slips, this.slipOf()]);
  }

  protected deletePost(slip: Slip): void {
    this.slips.update((slips) => slips.filter((one) => one !== slip));
  }

  protected editPostSubmit(): void {
    const postList = this.slips().map((slip) => slip.value());
    const failure = firstFailure(
      postList.flatMap(({ postWay, postNumber }, index) => [
        () => !postWay && `请选择 邮寄单(${index + 1}) 的快递方式`,
        () => postWay !== consignment && !postNumber && `请输入 邮寄单(${index + 1}) 的邮寄单号`,
      ]),
    );
    if (failure) void this.messages.presentToast(failure);
    else this.close({ postList });
  }

  private slipOf(post?: WorkPost): Slip {
    return new Slip(post, async (postCorpName) => {
      const reply = await this.server.post<{ id: string; postCorpName: string }[] | null>(
        '/api/wendro/work-post/matchCorp',
        { postCorpName },
      );
      return reply && (reply.data ?? []).map((corp) => ({ id: corp.id, name: corp.postCorpName }));
    });
  }
}

/** One slip while it is filled in. */
class Slip {
  readonly postWay;
  readonly postCorpName;
  readonly postNumber;
  readonly postage;
  postCorp?: string;
  readonly postCorps: Suggestions;

  constructor(
    private readonly post: Partial<WorkPost> = {},
    findCorps: ConstructorParameters<typeof Suggestions>[0],
  ) {
    this.postWay = text(post.postWay);
    this.postCorpName = text(post.postCorpName);
    this.postNumber = text(post.postNumber);
    this.postage = text(post.postage && Math.max(post.postage, 0));
    this.postCorp = post.postCorp;
    this.postCorps = new Suggestions(findCorps);
  }

  value(): WorkPost {
    return {
      ...this.post,
      postWay: this.postWay.value ?? '',
      postCorp: this.postCorp,
      postCorpName: this.postCorpName.value ?? '',
      postNumber: this.postNumber.value ?? '',
      postage: amountIn(this.postage.value),
    };
  }

  selectPostCorp({ id, name }: Suggestion): void {
    this.postCorp = id;
    this.postCorpName.setValue(name);
    this.postCorps.hide();
  }

  checkFee(): void {
    this.postage.setValue(`${amountIn(this.postage.value)}`);
  }
}

function text(value?: string | number) {
  return new FormControl<string | null>(value?.toString() ?? null);
}
