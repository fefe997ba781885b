import { FileFormat } from '../core/files/file';
import { findFile, listFiles, listFiles2, listSignatureFile } from './work-files';

const { NONE, IMAGE, VIDEO, AUDIO, TEXT } = FileFormat;
const url = (id: string) => expect.stringMatching(new RegExp(`/api/file/showFile\\?fileId=${id}$`));

it('lists stored pictures and videos in their order, without what cannot be shown', () => {
  const formats = [VIDEO, AUDIO, IMAGE, TEXT, NONE];
  const records = formats.map((format, at) => ({ fileId: `${at}`, format, size: 7 }));
  expect(listFiles(records)).toEqual([
    { id: '0', type: 'video/', size: 7, url: url('0') },
    { id: '2', type: 'image/', size: 7, url: url('2') },
  ]);
  expect(listFiles(null)).toEqual([]);
  // A single one is never left out.
  expect(findFile(records[1])).toEqual({ id: '1' });
});

it('makes pictures of bare ids', () => {
  const picture = { id: '123', type: 'image/', url: url('123') };
  expect(listFiles2(['123'])).toEqual([picture]);
  expect(listFiles2(null)).toEqual([]);
  expect(listSignatureFile('123')).toEqual([picture]);
  for (const none of ['0', '', undefined, null]) expect(listSignatureFile(none)).toEqual([]);
});
