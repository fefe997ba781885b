import { get } from '../router.ts';

get('/api/uas/account/info', ({ session }) => {
  const { password: _password, corps: _corps, ...info } = session.user;
  return info;
});

get('/api/uas/user-right/list', ({ session }) => session.rights);
