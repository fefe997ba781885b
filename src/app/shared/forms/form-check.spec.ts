import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup } from '@angular/forms';
import { FormValidators } from '../../core/forms/form-validators';
import { MessageService } from '../../core/pages/message.service';
import { FormCheck } from './form-check';
import { underWay } from './form-waits';

const { required } = FormValidators;

/** A form with a picture that is still on its way, `last` behind it. */
function checkForm(first: string, last: string) {
  const presentToast = vi.fn();
  const loadingWhile = vi.fn((work: Promise<unknown>) => work);
  const messages = { presentToast, loadingWhile };
  TestBed.configureTestingModule({ providers: [{ provide: MessageService, useValue: messages }] });
  const picture = new FormControl<string[]>([]);
  const arrival = Promise.resolve().then(() => {
    picture.clearValidators();
    picture.setValue(['1']);
  });
  void underWay(picture, arrival);
  picture.setValidators(() => ({ explain: '有附件正在上传' }));
  picture.updateValueAndValidity();
  const form = new FormGroup({
    first: new FormControl(first, required('时间')),
    pictures: new FormGroup({ front: picture }),
    last: new FormControl(last, required('签名')),
  });
  return { form, presentToast, loadingWhile, passed: TestBed.inject(FormCheck).passes(form) };
}

it('waits for pictures on their way, wherever they stand in the form', async () => {
  const { form, passed, presentToast } = checkForm('10:00', '1');
  expect(await passed).toBe(true);
  expect(form.getRawValue().pictures.front).toEqual(['1']);
  expect(presentToast).not.toHaveBeenCalled();
});

it('names what is missing before them at once, what is missing behind them when they are there', async () => {
  const before = checkForm('', '');
  expect(await before.passed).toBe(false);
  expect(before.presentToast).toHaveBeenCalledWith('时间:为必填项');
  expect(before.loadingWhile).not.toHaveBeenCalled();
  // All that is missing is marked.
  expect(before.form.controls.last.touched).toBe(true);

  TestBed.resetTestingModule();
  const behind = checkForm('10:00', '');
  expect(await behind.passed).toBe(false);
  expect(behind.presentToast).toHaveBeenCalledExactlyOnceWith('签名:为必填项');
});
