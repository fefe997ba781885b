import { Component, inject, input } from '@angular/core';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import type { AttachmentFile } from '../../core/files/file';
import { MessageService } from '../../core/pages/message.service';
import { lineBelow } from '../rows/form-row';
import { FileUpload } from './file-upload';

/** Pictures of which a certain number is asked for; an empty frame stands for each missing one. */
@Component({
  selector: 'app-photo-group',
  imports: [FileUpload, ReactiveFormsModule],
  template: `
    <!-- As an only child, the control draws no line of its own. -->
    <div>
      <vek-file-upload required [formControl]="control()" [itemName]="name()" [least]="least()" />
    </div>
    <p>
      注： 至少需要上传{{ least() }}张{{ most() ? '，最多' + most() + '张' : '' }}。<a
        role="button"
        (click)="messages.presentAlert(description() || '无详细描述')"
        >查看详情</a
      >
    </p>
  `,
  styles: [
    lineBelow,
    `
      p {
        margin: 0;
        padding: 0 var(--space-4) var(--space-4);
        color: var(--text-muted);
        font-size: var(--text-sm);
      }

      a {
        margin: -13px -8px;
        padding: 13px 8px;
        color: var(--ion-color-primary);
        white-space: nowrap;
      }
    `,
  ],
})
export class PhotoGroup {
  readonly name = input.required<string>();
  readonly control = input.required<FormControl<AttachmentFile[] | null>>();
  readonly least = input(0);
  /** Without it the tip names the least number alone. */
  readonly most = input<number>();
  /** What the pictures must show. */
  readonly description = input('');
  protected readonly messages = inject(MessageService);
}
