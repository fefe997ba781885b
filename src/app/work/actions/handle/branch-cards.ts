import { Component, input, output } from '@angular/core';
import { IonCard } from '@ionic/angular/ion-card';
import { InfoCard } from '../../../shared/cards/info-card';
import type { BranchDirectory, ServiceBranchInfo } from './branch-directory';

/** The branches of a directory, below the area to which they belong. */
@Component({
  selector: 'app-branch-cards',
  imports: [InfoCard, IonCard],
  template: `
    @if (directory().locate(); as area) {
      <p>{{ area }}</p>
    }
    @for (branch of directory().rows(); track branch.branchId) {
      <ion-card>
        <app-info-card
          [heading]="branch.branchName"
          [items]="[
            { icon: 'contact', text: branch.contactName },
            { icon: 'phone', text: branch.contactPhone },
            { icon: 'address', text: branch.address, wide: true },
          ]"
          (tapped)="pick.emit(branch)"
        >
          <small>{{ branch.typeName }}</small>
        </app-info-card>
      </ion-card>
    }
  `,
  styles: `
    p {
      margin: var(--space-3) var(--space-4) 0;
    }

    p,
    small {
      color: var(--text-muted);
      font-size: var(--text-sm);
    }
  `,
})
export class BranchCards {
  readonly directory = input.required<BranchDirectory>();
  readonly pick = output<ServiceBranchInfo>();
}
