import { path, type CallOptions, type Server } from '../../core/server/server';
import type { CaseFinishData } from './close-data';

/** What a CASE is closed with: the form can't be shown without it. */
export function loadCloseData(server: Server, workCode = '', options?: CallOptions) {
  return server.get<CaseFinishData>(path`/api/wendro/kl/atmcase/finish/${workCode}`, options);
}
