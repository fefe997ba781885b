import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { AttachmentFile } from '../../core/files/file';
import { FileService } from '../../core/files/file.service';
import { Server } from '../../core/server/server';
import { entriesIn } from '../forms/entry-draft';
import { FormCheck } from '../forms/form-check';
import { worksOf } from '../forms/form-waits';
import { FileUpload } from './file-upload';
import { toKeep } from './unsent';

@Component({
  imports: [FileUpload, ReactiveFormsModule],
  template: `<vek-file-upload [formControl]="files" [multiple]="multiple" />`,
})
class Form {
  multiple = true;
  readonly files = new FormControl<AttachmentFile[]>([
    { id: '1', type: 'image/', url: 'data:,' },
    { id: '2', type: 'video/', url: 'data:,' },
  ]);
}

function open() {
  TestBed.configureTestingModule({
    providers: [provideIonicAngular(), provideRouter([]), { provide: Server, useValue: {} }],
  });
  const fixture = TestBed.createComponent(Form);
  return { fixture, files: fixture.componentInstance.files };
}

it('a form and its pictures never disagree: null keeps them, an empty list takes them away', async () => {
  const { fixture, files } = open();
  const thumbnails = async () => {
    await fixture.whenStable();
    return fixture.nativeElement.querySelectorAll('figure').length;
  };
  expect(await thumbnails()).toBe(1);
  files.reset();
  expect([await thumbnails(), files.value?.length]).toEqual([1, 2]);
  files.setValue([]);
  expect([await thumbnails(), files.value?.length]).toEqual([0, 0]);
});

it('tells what the user has changed from what the screen writes', async () => {
  const { fixture, files } = open();
  fixture.detectChanges();
  const control: FileUpload = fixture.debugElement.children[0].componentInstance;
  const changed = vi.fn();
  const valueChanges = vi.fn();
  control.changed.subscribe(changed);
  files.valueChanges.subscribe(valueChanges);
  files.reset();
  files.setValue([{ id: '5', type: 'image/', url: 'data:,' }]);
  expect([changed.mock.calls.length, valueChanges.mock.calls.length]).toEqual([0, 2]);
  await control.remove(control.files()[0]);
  expect([changed.mock.calls.length, files.value]).toEqual([1, []]);
});

it('a form is in error until each picture has arrived or is given up', async () => {
  const { fixture, files } = open();
  fixture.detectChanges();
  const control: FileUpload = fixture.debugElement.children[0].componentInstance;
  const ids = [undefined, undefined, '3'];
  const [lost, late] = [1, 2].map(() => ({
    picture: { url: 'data:,' },
    upload: () => Promise.resolve(ids.shift()),
  }));
  await Promise.all([control.attach(lost), control.attach(late)]);
  expect(files.errors?.['explain']).toContain('上传失败');
  await control.attach(late);
  expect(files.invalid).toBe(true);
  control.discard(lost);
  expect([files.valid, files.value?.length]).toEqual([true, 3]);
});

it('a lost picture goes out again with the network or the submit, a refused one does not', async () => {
  const { fixture, files } = open();
  fixture.detectChanges();
  const control: FileUpload = fixture.debugElement.children[0].componentInstance;
  const ids = [undefined, undefined, '3'];
  const lost = { picture: { url: 'data:,' }, upload: vi.fn(async () => ids.shift()) };
  const refused = { picture: { url: 'data:,' }, upload: vi.fn(async () => null) };
  await Promise.all([control.attach(refused), control.attach(lost)]);
  dispatchEvent(new Event('online'));
  await vi.waitFor(() => expect(lost.upload).toHaveBeenCalledTimes(2));
  await vi.waitFor(() => expect(worksOf(files)).toEqual([]));
  expect(refused.upload).toHaveBeenCalledTimes(1);
  control.discard(refused);
  expect(await TestBed.inject(FormCheck).passes(new FormGroup({ files }))).toBe(true);
  expect(files.value?.map(({ id }) => id)).toEqual(['1', '2', '3']);
});

it('a picture that never arrived is kept with its form, and can be sent again', async () => {
  const first = open();
  first.fixture.detectChanges();
  const picture = { name: 'a.jpg', url: 'data:image/jpeg,a' };
  const lost = { picture, upload: () => Promise.resolve(undefined) };
  await (first.fixture.debugElement.children[0].componentInstance as FileUpload).attach(lost);
  first.fixture.destroy();
  const kept = toKeep(first.files) ?? [];
  expect(kept.map(({ id }) => id)).toEqual(['1', '2', '']);

  TestBed.resetTestingModule();
  const { fixture, files } = open();
  const upload = vi.spyOn(TestBed.inject(FileService), 'upload').mockResolvedValue('3');
  files.setValue(kept);
  fixture.detectChanges();
  expect([files.value?.length, files.errors?.['explain']]).toEqual([
    2,
    '有附件上传失败，请重新上传或删除',
  ]);
  const control: FileUpload = fixture.debugElement.children[0].componentInstance;
  await control.attach(control.failed()[0]);
  expect(upload.mock.lastCall?.[0].name).toBe('a.jpg');
  expect([files.valid, files.value?.map(({ id }) => id)]).toEqual([true, ['1', '2', '3']]);
});

it('of a single picture the one that was chosen last counts, whichever arrives last', async () => {
  const { fixture, files } = open();
  fixture.componentInstance.multiple = false;
  fixture.detectChanges();
  const control: FileUpload = fixture.debugElement.children[0].componentInstance;
  let arrive = (_id: string) => {};
  const late = new Promise<string>((resolve) => (arrive = resolve));
  const wrong = control.attach({ picture: { url: 'data:,' }, upload: () => late });
  await control.attach({ picture: { url: 'data:,' }, upload: () => Promise.resolve('4') });
  arrive('3');
  await wrong;
  expect([files.valid, files.value?.map(({ id }) => id)]).toEqual([true, ['4']]);
});

it('a picture that arrives after the form was emptied for another record stays out of it', async () => {
  const { fixture, files } = open();
  fixture.detectChanges();
  const control: FileUpload = fixture.debugElement.children[0].componentInstance;
  const late = { picture: { url: 'data:,' }, upload: async () => '3' };
  const arrival = control.attach(late);
  expect(toKeep(files)).toHaveLength(3);
  files.setValue([]);
  await arrival;
  expect([files.valid, toKeep(files)]).toEqual([true, []]);
});

it('a picture that the server may have with a record leaves the form alone, not the server', async () => {
  const { fixture, files } = open();
  const deleted = vi.fn();
  Object.assign(TestBed.inject(Server), { postForm: deleted });
  fixture.detectChanges();
  const control: FileUpload = fixture.debugElement.children[0].componentInstance;
  for (const id of ['3', '4']) {
    await control.attach({ picture: { url: 'data:,' }, upload: () => Promise.resolve(id) });
    if (id === '3') files.setValue([...(files.value ?? [])]);
  }
  for (const file of control.files()) await control.remove(file);
  expect(deleted.mock.calls).toEqual([['/api/file/delFile', { fileId: '4' }]]);

  await control.attach({ picture: { url: 'data:,' }, upload: () => Promise.resolve('5') });
  await TestBed.inject(FormCheck).passes(new FormGroup({ files }));
  await control.remove(control.files()[0]);
  expect(deleted).toHaveBeenCalledTimes(1);
});

it('a picture on its way is a change of the form that was sent without it', () => {
  const { fixture, files } = open();
  fixture.detectChanges();
  const form = new FormGroup({ files });
  const sent = entriesIn(form);
  const control: FileUpload = fixture.debugElement.children[0].componentInstance;
  void control.attach({ picture: { url: 'data:,' }, upload: () => new Promise(() => undefined) });
  expect(entriesIn(form)).not.toEqual(sent);
});
