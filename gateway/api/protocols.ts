import { post, publicGet, refuse } from '../router.ts';
import { protocols } from '../world/protocols.ts';

publicGet('/api/uas/protocol/list', () => protocolsFor());

post('/api/uas/protocol/check-sign', ({ session }) => protocolsFor(session.user.userId));

post<{ protocolIds: number[] }>('/api/uas/protocol/sign-toc', ({ session, body }) => {
  for (const protocol of protocols) {
    if (!body.protocolIds?.includes(protocol.id)) continue;
    protocol.unsignedBy = protocol.unsignedBy.filter((id) => id !== session.user.userId);
  }
});

publicGet('/api/uas/protocol/document/:id', ({ path }) => {
  const protocol = protocols.find(({ id }) => `${id}` === path['id']) ?? refuse('协议不存在！');
  const { name, updateDate, paragraphs } = protocol;
  const text = paragraphs.map(([title, words]) => `<h2>${title}</h2><p>${words}</p>`).join('');
  const page = `<!doctype html>
<html lang="zh-CN">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${name}</title>
<style>
  body { margin: 16px; color: #18211d; font: 16px/1.7 sans-serif }
  h2 { margin: 24px 0 4px; font-size: 16px }
  p { margin: 0 }
  small { color: #56625c }
</style>
<small>更新日期：${updateDate}</small>${text}
</html>`;
  return new Response(page, { headers: { 'Content-Type': 'text/html; charset=utf-8' } });
});

function protocolsFor(userId = '') {
  return protocols.map(({ unsignedBy, paragraphs: _paragraphs, ...protocol }) => ({
    ...protocol,
    needSign: unsignedBy.includes(userId),
  }));
}
