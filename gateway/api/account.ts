import { get, post, refuse } from '../router.ts';
import { corps } from '../world/corps.ts';

get('/api/uas/account/info', ({ session }) => {
  const { password: _password, corps: _corps, ...info } = session.user;
  return info;
});

post('/api/uas/corp-user/corp/list', ({ session }) =>
  session.user.corps.map(({ corpId }) => {
    const corp = corps.find((one) => one.corpId === corpId);
    return corp && { corpId, corpName: corp.corpName, shortName: corp.shortName };
  }),
);

get('/api/uas/user-right/list', ({ session }) => session.rights);

get('/api/uas/sys-tenant/:corpId', ({ session, path }) => {
  const member = session.user.corps.some(({ corpId }) => corpId === path['corpId']);
  const corp = corps.find(({ corpId }) => member && corpId === path['corpId']);
  const { serviceDemander, serviceProvider, deviceUser } = corp ?? refuse('您不属于该企业！');
  return { serviceDemander, serviceProvider, deviceUser };
});
