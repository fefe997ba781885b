import { computed, Directive, input } from '@angular/core';
import { FormValidators } from '../../core/forms/form-validators';

/** What stands in an empty search field; the theme makes a long one small enough to be read whole. */
@Directive({ host: { '[style.--hint-length]': 'length()' } })
export abstract class SearchHint {
  readonly hint = input.required<string>();
  /** In Chinese characters. */
  protected readonly length = computed(() => FormValidators.getLengthByte(this.hint()) / 2);
}
