import { post } from '../router.ts';
import { contains } from '../world/matching.ts';

const carriers = [
  '顺丰速运',
  '京东物流',
  '中通快递',
  '圆通速递',
  '韵达快递',
  '德邦物流',
  '中铁快运',
];

post<{ postCorpName: string }>('/api/wendro/work-post/matchCorp', ({ body }) =>
  carriers
    .map((postCorpName, index) => ({ id: `${701 + index}`, postCorpName }))
    .filter(({ postCorpName }) => contains(postCorpName, body.postCorpName)),
);
