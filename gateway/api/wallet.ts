import { post, type Session } from '../router.ts';
import { walletEntries } from '../world/wallet.ts';

post('/api/uas/wallet/balance/walBalanceQuery', ({ session }) => {
  const [latest] = entriesOf(session);
  return latest?.balance ?? '0.00';
});

/** The latest first. */
post('/api/uas/wallet/detail/walDetailQuery', ({ session }) => entriesOf(session));

function entriesOf({ user }: Session) {
  return walletEntries
    .filter(({ userId }) => userId === user.userId)
    .map(({ userId: _userId, ...entry }) => entry);
}
