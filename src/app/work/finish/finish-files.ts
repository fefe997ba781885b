import { computed, inject, signal } from '@angular/core';
import { FormControl, FormGroup, FormRecord } from '@angular/forms';
import type { AttachmentFile } from '../../core/files/file';
import { fileUrl } from '../../core/files/file-url';
import { WorkSysType } from '../../core/orders/work-order';
import { askLater, Needed } from '../../core/records/needed';
import { type CallOptions, Server } from '../../core/server/server';
import { toKeep } from '../../shared/attachments/unsent';
import { listFiles, listFiles2 } from '../work-files';
import type { WorkDetail } from '../work-record';
import { type FileGroup, FilesStatus, type FinishFilesRecord } from './finish-record';

const { MAINTAIN, INSTALL, PATROL } = WorkSysType;

/** What is asked for where the demander has no groups of his own. */
const asked: Record<number, { minNum: number; description: string } | undefined> = {
  [MAINTAIN]: {
    minNum: 3,
    description: '请至少上传一张设备故障照片、一张设备正常照片、一张维护工单照片！',
  },
  [INSTALL]: { minNum: 2, description: '请至少上传一张设备照片和一张安装验收单照片！' },
  [PATROL]: { minNum: 2, description: '请至少上传一张设备照片和一张巡检验收单照片！' },
};
const askedElse = { minNum: 1, description: '请至少上传一张照片！' };

type Pictures = FormControl<AttachmentFile[]>;

interface PictureRow {
  name: string;
  control: Pictures;
  minNum: number;
  maxNum?: number;
  description: string;
}

/** The pictures of a finished job: in the groups that its demander wants, else all together. */
export class FinishFiles {
  private readonly server = inject(Server);
  private readonly work = signal<WorkDetail | undefined>(undefined);
  /** Stored files that can't be shown; they stay. */
  private others: string[] = [];
  /** The kept pictures of groups that aren't loaded yet. */
  private kept: Record<string, AttachmentFile[]> = {};

  readonly form = new FormGroup({
    fileList: pictures(),
    /** By "group" and the group's id. */
    groups: new FormRecord<Pictures>({}),
  });
  /** Null when the server doesn't tell what is asked for: then nothing is. */
  readonly fileConfigList = new Needed<readonly FileGroup[] | null>(null, (groups) => {
    this.setFileConfigForModel(groups ?? []);
    this.gather();
  });
  /** Whether the pictures stand all together. */
  readonly showFinishFile = computed(
    () => !!this.work()?.finishFileList?.length || !this.fileConfigList.value()?.length,
  );
  private readonly finishTipItem = computed(
    () => asked[this.work()?.workSysType ?? 0] ?? askedElse,
  );
  /** What the form shows. */
  readonly rows = computed((): PictureRow[] => {
    const groups = this.fileConfigList.value();
    if (!groups) return [];
    if (this.showFinishFile()) {
      return [{ name: '完成附件', control: this.form.controls.fileList, ...this.finishTipItem() }];
    }
    return groups.map((group) => ({
      ...group,
      name: group.groupName,
      control: this.picturesOf(group.id),
    }));
  });
  /** Whether the pictures have passed their check: then they can't be changed. */
  readonly isPassed = computed(() => this.work()?.finishCheckStatus === 2);

  /** For an order that is being finished; `kept` holds what its groups had before. */
  open(work: WorkDetail, kept = {}): void {
    this.start(work);
    this.kept = kept;
    this.fileConfigList.open(askLater((options) => this.getFileConfigData(work, options)));
  }

  /** For a finished order, with what it has already. */
  openFinished(work: WorkDetail): void {
    const { finishFileList = [], fileGroupList = [] } = work;
    this.start(work);
    const shown = listFiles(finishFileList);
    this.form.controls.fileList.setValue(shown);
    this.others = finishFileList
      .map(({ fileId }) => fileId)
      .filter((fileId) => !shown.some(({ id }) => id === fileId));
    const groups = fileGroupList.map(({ configId, ...group }) => ({ ...group, id: configId }));
    this.setFileConfigForModel(groups);
    this.fileConfigList.value.set(groups);
    for (const { configId, fileList } of fileGroupList) {
      this.picturesOf(configId).setValue(listFiles2(fileList));
    }
  }

  picturesOf(groupId: string): Pictures {
    return this.form.controls.groups.controls[keyOf(groupId)];
  }

  isComplete(): boolean {
    return this.rows().every(({ control, minNum }) => control.value.length >= minNum);
  }

  /** What is to be kept. */
  entered() {
    const { fileList, groups } = this.form.controls;
    return {
      fileList: toKeep(fileList),
      groups: { ...this.kept, ...mapValues(groups.controls, toKeep) },
    };
  }

  toRecord(): FinishFilesRecord {
    const { fileList, groups } = this.form.getRawValue();
    const together = this.showFinishFile();
    return {
      files: together ? [...idsOf(fileList), ...this.others].join() : '',
      fileList: fileList.map(stored),
      fileConfigListMap: mapValues(groups, idsOf),
      filesStatus: this.isComplete() ? FilesStatus.PASS : FilesStatus.FAIL,
      forFinishFile: together,
      ...mapValues(groups, (files) => files.map(stored)),
    };
  }

  private start(work: WorkDetail): void {
    this.work.set(work);
    const { groups } = this.form.controls;
    for (const key of Object.keys(groups.controls)) groups.removeControl(key);
    this.others = [];
    this.kept = {};
  }

  private async getFileConfigData(work: WorkDetail, options: CallOptions) {
    const { serviceCorp, demanderCorp, workSysType: workType } = work;
    const reply = await this.server.post<FileGroup[] | null>(
      '/api/wendro/file-config/demander/list',
      { serviceCorp, demanderCorp, workType, formType: 1 },
      options,
    );
    return reply && (reply.data ?? []);
  }

  private setFileConfigForModel(groups: readonly FileGroup[]): void {
    for (const { id, groupName, maxNum } of groups) {
      const explain = `${groupName}最多允许${maxNum}张`;
      const control = pictures(this.kept[keyOf(id)]);
      control.addValidators(() =>
        control.value.length > maxNum && !this.showFinishFile() ? { tooMany: true, explain } : null,
      );
      this.form.controls.groups.setControl(keyOf(id), control);
    }
  }

  /**
   * Moves kept pictures to the first place that there is, when theirs no longer exists: the server may have
   * told of other groups, or of none, when they were taken.
   */
  private gather(): void {
    const { fileList, groups } = this.form.controls;
    const [place] = this.showFinishFile() ? [fileList] : Object.values(groups.controls);
    const gone = Object.entries(this.kept).filter(([key]) => !groups.contains(key));
    const pictures = gone.flatMap(([, files]) => files);
    this.kept = {};
    if (place !== fileList) {
      pictures.push(...fileList.value);
      fileList.setValue([]);
    }
    if (pictures.length) place.setValue([...place.value, ...pictures]);
  }
}

function pictures(files: AttachmentFile[] = []): Pictures {
  return new FormControl(files, { nonNullable: true });
}

function keyOf(groupId: string): string {
  return `group${groupId}`;
}

function idsOf(files: readonly AttachmentFile[]): string[] {
  return files.map(({ id }) => id);
}

/** Gives the picture its address on the server in place of its content, which is large. */
function stored(file: AttachmentFile): AttachmentFile {
  return { ...file, url: fileUrl(file.id) };
}

function mapValues<Value, Result>(
  record: Record<string, Value>,
  change: (value: Value) => Result,
): Record<string, Result> {
  return Object.fromEntries(Object.entries(record).map(([key, value]) => [key, change(value)]));
}
