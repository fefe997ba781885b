import { TestBed } from '@angular/core/testing';
import { TokenService } from '../../core/server/token.service';
import { UserService } from '../../core/session/user.service';
import { serverProviders } from '../../core/testing';
import { PhotoUrls } from './photo-urls';

it('shows photos before the user’s record has come, and until his pages have gone', () => {
  localStorage.setItem('corpId', '4');
  TestBed.configureTestingModule({ providers: serverProviders });
  TestBed.inject(TokenService).set({ userId: '1011' });
  const urls = TestBed.inject(PhotoUrls);
  const url = expect.stringContaining('/corpId/4/userId/1011/fileId/');
  expect(urls.of('file/showQmxCaseImg')).toEqual(url);
  TestBed.inject(UserService).clear();
  expect(urls.of('file/showQmxCaseImg')).toEqual(url);
});
