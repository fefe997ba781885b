import { FormControl, FormGroup } from '@angular/forms';
import { fillIn } from './preset';

it('renews what the user has left alone, and keeps what he has entered or chosen', () => {
  const form = new FormGroup({
    site: new FormControl(''),
    station: new FormControl('新站'),
    note: new FormControl(''),
  });
  const first = fillIn(form, { site: '一支行', station: null, other: 1 }, form.getRawValue());
  expect(form.value).toEqual({ site: '一支行', station: '新站', note: '' });

  form.patchValue({ note: '请尽快' });
  const second = fillIn(form, { site: '二支行', note: '' }, first);
  expect(form.value).toEqual({ site: '二支行', station: '新站', note: '请尽快' });

  form.patchValue({ site: '三支行' });
  fillIn(form, { site: '四支行', note: '' }, second);
  expect(form.value).toEqual({ site: '三支行', station: '新站', note: '请尽快' });

  fillIn(form, { note: '全部重填' });
  expect(form.value.note).toBe('全部重填');
});
