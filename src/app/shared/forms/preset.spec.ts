import { FormControl, FormGroup } from '@angular/forms';
import { enter } from './entry-draft';
import { fillIn } from './preset';

it('renews what the user has left alone, and keeps what he has entered or chosen', () => {
  const form = new FormGroup({
    site: new FormControl(''),
    station: new FormControl('新站'),
    note: new FormControl(''),
  });
  fillIn(form, { site: '一支行', station: null, other: 1 });
  expect(form.value).toEqual({ site: '一支行', station: '新站', note: '' });

  enter(form, { note: '请尽快' });
  fillIn(form, { site: '二支行', note: '' });
  expect(form.value).toEqual({ site: '二支行', station: '新站', note: '请尽快' });

  enter(form, { site: '' });
  fillIn(form, { site: '三支行' });
  expect(form.value).toEqual({ site: '', station: '新站', note: '请尽快' });

  form.reset();
  fillIn(form, { note: '全部重填' });
  expect(form.value.note).toBe('全部重填');
});
