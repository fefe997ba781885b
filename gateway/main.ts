import { startGateway } from './start.ts';
import { corps } from './world/corps.ts';
import { demoPassword, users } from './world/users.ts';

const { url } = await startGateway(Number(process.env['PORT'] ?? 3000));
console.log(`\nGateway at ${url}, the app at http://localhost:4200`);
console.log(`Demo accounts, password ${demoPassword}:`);
// Further engineers follow in the list.
for (const { userName, mobile, password, corps: memberships } of users.slice(0, 10)) {
  const places = memberships.map(
    (one) => `${corps.find(({ corpId }) => corpId === one.corpId)?.shortName} (${one.role})`,
  );
  console.log(
    `  ${mobile}  ${userName}  ${places.join(', ')}${password ? '' : ', signs in by SMS code'}`,
  );
}
