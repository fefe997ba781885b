// Used by the gateway too: records alone.
import type { AttachmentFile } from '../../core/files/file';
import type { CustomFieldData } from '../../shared/custom-fields/custom-field';
import type { FaultType } from '../pickers/picker-records';

/** A new work order as it is sent. What the user has typed into a picker has the id "0" and a name. */
export interface WorkRequest {
  checkWorkCode: string | null;
  workType: string | null;
  demanderCorp?: string;
  customId?: string;
  customCorp?: string;
  customCorpName: string | null;
  source: number;
  deviceNum: number;
  /** Joined by commas. */
  serials?: string;
  smallClass?: string;
  specification?: string;
  specificationName: string | null;
  brand?: string;
  model?: string;
  modelName: string | null;
  deviceBranch?: string;
  deviceBranchName: string | null;
  /** An area code. */
  district: string | null;
  /** 1 urban, 2 suburban. */
  zone: number | null;
  contactName: string | null;
  contactPhone: string | null;
  address: string | null;
  warranty: number | null;
  /** 10 the whole machine, 20 a single job, 30 person-days. */
  warrantyMode: number | null;
  /** 1 normal, 2 urgent, 3 very urgent. */
  priority?: number;
  solution?: string;
  /** Times are ISO texts. */
  requireSolveTime?: string;
  serviceRequest?: string;
  faultTypeList?: readonly FaultType[];
  bookTimeEnd?: string;
  faultTime?: string;
  faultCode: string | null;
  /** Absent as long as nobody has quoted anything. */
  basicServiceFee?: number;
  /** The ids of the attachments, joined by commas. */
  files?: string;
  fileList?: AttachmentFile[];
  deviceDescription: string | null;
  customFieldDataList?: CustomFieldData[];
}

/** What is sent besides, when the job has been done already. */
export interface SupplementRecord {
  serials: string | null;
  deviceDescription?: string;
  fileList?: AttachmentFile[];
  helpNames: null;
  workSysType?: number;
  /** Only sent when the user has picked the demander himself. */
  demanderCorpName?: string;
  /** The number of the machine, if the archive has found it. */
  serial: string | null;
  serviceCorp?: string;
  /** An ISO text: when the customer asked for it. */
  dispatchTime: string | null;
  /** The engineer's branch. */
  serviceBranch: string | null;
  assignEngineerList: { userId?: string }[];
  /** The pictures that a finish has in groups: none yet. */
  fileConfigListMap: object;
}

/** What a work order can be about. */
export interface WorkType {
  id: string;
  name: string;
  /** One of `WorkSysType`. */
  sysType: number;
}
