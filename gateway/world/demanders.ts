import { refuse, type Session } from '../router.ts';
import { corps } from './corps.ts';

/** The demanders for which the caller's corporation may report machines: itself, or those that it services. */
export function demandersOf({ corpId }: Session) {
  const caller = corps.find((corp) => corp.corpId === corpId);
  return corps.filter(
    (corp) => corp.serviceDemander === 'Y' && (corp === caller || caller?.serviceProvider === 'Y'),
  );
}

/** The demander whose data a call asks for, the caller's own corporation when it names none. */
export function demanderOf(session: Session, demanderCorp = session.corpId): string {
  const known = demandersOf(session).some(({ corpId }) => corpId === `${demanderCorp}`);
  return known ? `${demanderCorp}` : refuse('您不能查看该委托商的资料！');
}
