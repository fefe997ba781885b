import { Component, computed, input } from '@angular/core';
import { breakable } from '../../shared/cards/breakable';
import { Facts, type Fact } from '../../shared/cards/facts';
import { Words } from '../../shared/controls/words';
import type { CasePicDefineDto, PhotoCase } from './photo-state';

/** Whose photos they are, in small letters, and what is asked for. */
@Component({
  selector: 'app-case-photo-head',
  imports: [Facts, Words],
  template: `
    <app-facts class="case" [rows]="rows()" />
    @if (define().mainIdStr !== '0') {
      <dl class="facts demand">
        <div>
          <dt>提示信息</dt>
          <dd>{{ define().tips }}</dd>
        </div>
        <div>
          <dt words="需上传设备照片数"></dt>
          <dd class="count">{{ define().photoNum }}</dd>
        </div>
      </dl>
    }
  `,
  styles: `
    :host {
      /* Of one width, though the letters of the two tables differ. */
      --labels: min(8.1rem, 40%);
    }

    .case {
      display: block;
      font-size: var(--text-sm);
    }

    .case ::ng-deep .facts > div {
      padding-block: 2px;
    }

    .demand {
      border-top: 1px solid var(--ion-border-color);
    }

    .demand > div {
      align-items: baseline;
    }

    .demand dd {
      font-weight: 600;
    }

    .count {
      font-size: var(--text-xl);
      line-height: 1.2;
    }
  `,
})
export class CasePhotoHead {
  readonly work = input<PhotoCase>({});
  readonly define = input<CasePicDefineDto>({});
  /** The machine whose photos follow; left out: all of the CASE. */
  readonly serial = input<string>();

  protected readonly rows = computed((): Fact[] => {
    const { workCode, customName, brandName, modelName, custName, ...work } = this.work();
    const serial = this.serial() ?? work.serial;
    const first = [
      { label: 'CASE号', value: workCode },
      { label: '客户名称', value: customName },
    ];
    if (work.isAtmCase !== 'N') {
      const show = work.workTypeName !== '维修钞箱';
      return [
        ...first,
        { label: '产品系列', value: brandName, show },
        { label: '机器型号', value: modelName, show },
        { label: '机器制造号', value: breakable(serial), show },
        { label: '终端号', value: breakable(work.deviceCode), show },
      ];
    }
    return work.dataType === 2
      ? [
          ...first,
          { label: '客户名称/放置地点', value: custName },
          { label: '客户名称', value: customName },
          { label: '放置地点', value: custName },
          { label: '模块类型', value: brandName },
          { label: '模块序列号', value: modelName },
        ]
      : [
          ...first,
          { label: '客户名称/放置地点', value: custName },
          { label: '产品类型', value: brandName },
          { label: '产品序列号', value: modelName },
        ];
  });
}
