import { path, type CallOptions, type Server } from '../../core/server/server';
import type { CaseFinishData } from './close-data';

/** Loads a CASE with what the form that closes it asks for. */
export function loadCloseData(server: Server, workCode = '', options?: CallOptions) {
  return server.get<CaseFinishData>(path`/api/wendro/kl/atmcase/finish/${workCode}`, options);
}
