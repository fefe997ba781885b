import { environment } from '../../../environments/environment';

/** Where a stored file is shown; the ids "0" and "" mean no file. */
export function fileUrl(fileId: string): string {
  return `${environment.server_url}/api/file/showFile?fileId=${encodeURIComponent(fileId)}`;
}
