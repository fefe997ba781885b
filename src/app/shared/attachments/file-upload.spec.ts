import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { AttachmentFile } from '../../core/file';
import { Server } from '../../core/server';
import { FileUpload } from './file-upload';

@Component({
  imports: [FileUpload, ReactiveFormsModule],
  template: `<vek-file-upload [formControl]="files" />`,
})
class Form {
  readonly files = new FormControl<AttachmentFile[]>([
    { id: '1', type: 'image/', url: 'data:,' },
    { id: '2', type: 'video/', url: 'data:,' },
  ]);
}

it('a form and its pictures never disagree: null keeps them, an empty list takes them away', async () => {
  TestBed.configureTestingModule({
    providers: [provideIonicAngular(), provideRouter([]), { provide: Server, useValue: {} }],
  });
  const fixture = TestBed.createComponent(Form);
  const { files } = fixture.componentInstance;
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
