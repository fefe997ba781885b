import type { FormControl } from '@angular/forms';
import type { KlSelectorService } from '../frame/kl-selector.service';

/** Who of the bank is at the site with the engineer. */
export interface EscortFields {
  escortName: FormControl<string | null>;
  escortPhone: FormControl<string | null>;
}

/** Fills in one of those whom the server proposes: each is a name and a phone, joined by a comma. */
export async function pickEscort(
  selectors: KlSelectorService,
  { escortName, escortPhone }: EscortFields,
  escortNameList: readonly string[] | null = [],
): Promise<void> {
  const selectedEscortName = `${escortName.value ?? ''},${escortPhone.value ?? ''}`;
  const picked = await selectors.createEscortNameSelector({
    escortNameList: escortNameList ?? [],
    selectedEscortName,
  });
  const parts = picked?.split(',') ?? [];
  if (parts.length !== 2) return;
  escortName.setValue(parts[0]);
  escortPhone.setValue(parts[1]);
  // Only what is marked as entered is kept with the form.
  escortName.markAsDirty();
  escortPhone.markAsDirty();
}
