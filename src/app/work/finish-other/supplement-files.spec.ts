import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { ActivatedRoute, provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { of } from 'rxjs';
import { Server } from '../../core/server/server';
import { TokenService } from '../../core/server/token.service';
import { UserService } from '../../core/session/user.service';
import { phoneStore } from '../../core/testing';
import { FileUpload } from '../../shared/attachments/file-upload';
import { DataConfigService, ServiceConfig } from '../config/data-config.service';
import { WorkSteps } from '../work-steps';
import { SupplementFiles } from './supplement-files';

it('a picture is there again after the phone has ended the app behind its camera', async () => {
  const stored = phoneStore();
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  const group = { configId: '1', groupName: '正面', minNum: 1, maxNum: 2, fileList: ['4'] };
  const work = { workId: '7', signatureStatus: '3', fileGroupList: [group] };
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      provideRouter([]),
      { provide: ActivatedRoute, useValue: { queryParams: of({ workId: '7' }) } },
      { provide: Server, useValue: {} },
      { provide: TokenService, useValue: { get: () => ({ token: 'valid' }) } },
      { provide: UserService, useValue: { userId: () => '1001' } },
      { provide: WorkSteps, useValue: { load: async () => ({ data: work }) } },
      {
        provide: DataConfigService,
        useValue: { getDemanderConfigData: async () => new ServiceConfig() },
      },
    ],
  });
  const open = async (): Promise<FileUpload> => {
    const page = TestBed.createComponent(SupplementFiles);
    return vi.waitFor(() => {
      page.detectChanges();
      return page.debugElement.query(By.directive(FileUpload)).componentInstance;
    });
  };
  const pictures = await open();
  await pictures.attach({ picture: { url: 'data:,' }, upload: async () => '5' });
  await vi.waitFor(() => {
    document.dispatchEvent(new Event('visibilitychange'));
    expect(stored.has('draft 1001 supplement files 7')).toBe(true);
  });
  expect((await open()).files().map(({ id }) => id)).toEqual(['4', '5']);
});
