import { isSuccess } from './case-actions';

it('takes no failure for a success', () => {
  const texts = ['设置成功', '设置监控成功！', '设置不成功', '未成功', '没有成功', '失败'];
  expect(texts.filter(isSuccess)).toEqual(['设置成功', '设置监控成功！']);
});
