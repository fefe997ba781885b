import { setTimeout } from 'node:timers/promises';
import { startGateway } from './start.ts';
import { corps } from './world/corps.ts';
import { demoPassword, users } from './world/users.ts';

const app = 'http://localhost:4200';
const { url } = await startGateway(Number(process.env['PORT'] ?? 3000));
// The accounts stand last, below the long lines of the app's first build.
while (!(await fetch(app).catch(() => false))) await setTimeout(500);
console.log(`\nGateway at ${url}, the app at ${app}`);
console.log(`Demo accounts, password ${demoPassword}:`);
// Further engineers follow in the list.
for (const { userName, mobile, password, corps: memberships } of users.slice(0, 12)) {
  const places = memberships.map(
    (one) => `${corps.find(({ corpId }) => corpId === one.corpId)?.shortName} (${one.role})`,
  );
  console.log(
    `  ${mobile}  ${userName}  ${places.join(', ')}${password ? '' : ', signs in by SMS code'}`,
  );
}
