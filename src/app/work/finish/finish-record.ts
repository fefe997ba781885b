// Used by the gateway too: records alone.
import type { AttachmentFile } from '../../core/files/file';
import type { CustomFieldData } from '../../shared/custom-fields/custom-field';
import type { Helper, WorkFeeDto, WorkFeeImplementDto, WorkPost } from '../work-record';

/** Pictures that a demander wants of a finished job. */
export interface FileGroup {
  id: string;
  groupName: string;
  minNum: number;
  maxNum: number;
  /** What they must show. */
  description: string;
}

/** Whether the pictures meet what is asked for. */
export const FilesStatus = { PASS: 1, FAIL: 2 } as const;

/** The pictures of a finished job, as they are sent. */
export interface FinishFilesRecord {
  /** Ids joined by commas; empty when the pictures stand in groups. */
  files: string;
  fileList: AttachmentFile[];
  /** The ids of each group, by "group" and its id; the same keys stand beside it, with the attachments. */
  fileConfigListMap: Record<string, string[]>;
  filesStatus: number;
  /** Of a finished order: whether the pictures stand all together. */
  forFinishFile?: boolean;
}

export interface FinishSignatureRecord {
  /** An `AuditResult`. */
  signatureStatus: string | null;
  signatureDescription: string;
  /** A data URL, "" for none. */
  signatureBase64: string;
  /** The file id of an earlier one. */
  signature?: string | number;
}

/** What an engineer reports of an order that he has served at the site. What he left empty is null. */
export interface FinishRecord extends FinishFilesRecord, FinishSignatureRecord {
  workId: string;
  /** With an edited finish alone. */
  workType?: string;
  workSysType: number;
  checkWorkCode: string | null;
  demanderCorp: string;
  customId: string | null;
  customCorp: string | null;
  customCorpName: string | null;
  serviceCorp: string;
  serial: string | null;
  smallClass: string | null;
  specification: string | null;
  specificationName: string | null;
  brand: string | null;
  model: string | null;
  modelName: string | null;
  deviceBranch: string | null;
  deviceBranchName: string | null;
  /** An area code. */
  district: string | null;
  /** 1 urban, 2 suburban. */
  zone: number | null;
  contactName: string | null;
  contactPhone: string | null;
  address: string | null;
  warranty: number;
  /** 10 the whole machine, 20 a single job, 30 person-days. */
  warrantyMode: number | null;
  manDay: string | null;
  /** Ids joined by commas. */
  togetherEngineers: string;
  togetherEngineerList: Helper[];
  helpNames: string | null;
  serviceRequest: string | null;
  /** Ids joined by commas. */
  serviceItem: string;
  /** What was done. */
  description: string | null;
  deviceDescription?: string | null;
  faultCode: string | null;
  faultTypeList: null;
  usedWareList: [] | null;
  recycleWareList: [] | null;
  workFeeDto: WorkFeeDto | null;
  workFeeImplementDtoList: readonly WorkFeeImplementDto[];
  workPostDtoList: readonly WorkPost[];
  /** Whether the fees are complete: 1 no, 2 yes. */
  workFeeStatus: number | null;
  /** ISO texts. */
  startTime: string | null;
  endTime: string | null;
  finishTime: null;
  /** "Y" or "N". */
  solved: string | null;
  workFileList: AttachmentFile[];
  /** 1 to 5. */
  satisfaction: number | null;
  finishAddress: string | null;
  totalKilometers: string | null;
  customFieldDataList?: CustomFieldData[];
}

/** A way to help without going there. */
export interface RemoteWay {
  id: string;
  name: string;
}

/** What an engineer reports of an order that he has settled from afar. */
export interface RemoteFinishRecord {
  workId: string;
  /** The id of a `RemoteWay`. */
  remoteWay: string | null;
  description: string | null;
  customFieldDataList: CustomFieldData[];
}
