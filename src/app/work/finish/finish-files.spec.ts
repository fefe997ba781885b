import { TestBed } from '@angular/core/testing';
import { Server } from '../../core/server/server';
import type { WorkDetail } from '../work-record';
import { FinishFiles } from './finish-files';

/** What the demander asks for; undefined when the server doesn't tell. */
let groups: object[] | undefined;

function create(): FinishFiles {
  const post = async () => groups && { data: groups };
  TestBed.configureTestingModule({ providers: [{ provide: Server, useValue: { post } }] });
  return TestBed.runInInjectionContext(() => new FinishFiles());
}

const pictures = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ id: `${index}` }));
const group = (id: string, minNum: number, maxNum: number) => ({
  id,
  groupName: `组${id}`,
  minNum,
  maxNum,
});
const work = (more: object = {}) => ({ workId: '7', workSysType: 1, ...more }) as WorkDetail;

it.each([
  [1, 2, false],
  [1, 3, true],
  [2, 2, true],
  [3, 1, false],
  [7, 1, true],
])(
  'without groups an order of type %i with %i pictures is complete: %s',
  async (workSysType, count, isComplete) => {
    groups = [];
    const files = create();
    files.open(work({ workSysType }));
    await vi.waitFor(() => expect(files.fileConfigList.value()).toBeDefined());
    files.form.controls.fileList.setValue(pictures(count));
    expect(files.isComplete()).toBe(isComplete);
    expect(files.toRecord()).toMatchObject({
      filesStatus: isComplete ? 1 : 2,
      fileConfigListMap: {},
    });
  },
);

it('a group too full is named, one too empty is asked about', async () => {
  groups = [group('1', 2, 4), group('2', 0, 1)];
  const files = create();
  files.open(work());
  await vi.waitFor(() => expect(files.fileConfigList.value()).toBeDefined());
  files.picturesOf('1').setValue(pictures(1));
  expect(files.isComplete()).toBe(false);
  files.picturesOf('2').setValue(pictures(2));
  expect(files.picturesOf('2').errors).toMatchObject({ explain: '组2最多允许1张' });
  files.picturesOf('1').setValue(pictures(2));
  files.picturesOf('2').setValue([]);
  expect(files.isComplete()).toBe(true);
  expect(files.toRecord()).toMatchObject({
    files: '',
    fileConfigListMap: { group1: ['0', '1'], group2: [] },
    group1: [{ id: '0' }, { id: '1' }],
  });
});

it('what the server does not tell is not asked for', async () => {
  groups = undefined;
  const files = create();
  files.open(work());
  expect(await files.fileConfigList.isThere()).toBe(true);
  expect(files.rows()).toEqual([]);
  expect(files.toRecord()).toMatchObject({ filesStatus: 1, files: '' });
});

it('a stored finish keeps the files that cannot be shown, and groups that are no longer counted', () => {
  const files = create();
  files.openFinished(
    work({
      finishFileList: [
        { fileId: '5', format: 1, size: 1 },
        { fileId: '6', format: 3, size: 1 },
      ],
      fileGroupList: [{ ...group('', 1, 1), configId: '1', fileList: ['7', '8'] }],
    }),
  );
  expect(files.form.valid).toBe(true);
  expect(files.rows().map(({ name }) => name)).toEqual(['完成附件']);
  expect(files.toRecord()).toMatchObject({
    files: '5,6',
    forFinishFile: true,
    fileConfigListMap: { group1: ['7', '8'] },
  });
});
