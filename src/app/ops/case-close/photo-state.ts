// Used by the gateway too: imports of types alone.
import type { AtmCase } from '../frame/case-record';

/** What a photo of a CASE shows. */
export const CasePhotoType = { DEVICE: 10, PART_UP: 20, PART_DOWN: 30 } as const;

export interface CasePhoto {
  fileId: string;
  /** A `CasePhotoType`. */
  photoType: number;
  size?: number;
}

/** An example; those of parts tell whether they show a part fitted, 10, or removed, 20. */
export interface DemoPhoto {
  fileId: string;
  size?: number;
  uploadType?: number;
}

export interface DemoPhotos {
  casePicDefineDetailDtoList?: DemoPhoto[];
  partReplacePicDefineDetailDtoList?: DemoPhoto[];
}

/** Why photos were not supplied, as it was told before. */
export interface CasePicDto {
  reason?: string;
  /** "Y" or "N". */
  hasPartReplace?: string;
  /** 0 to 2. */
  partReplaceType?: number;
  upPartReason?: string;
  downPartReason?: string;
}

/** How many photos of the machine are asked for. */
export interface CasePicDefineDto {
  /** "0": none is defined. */
  mainIdStr?: string;
  photoNum?: number;
  tips?: string;
}

/** The CASE of the photos: one that isn't about a bank machine names other things. */
export interface PhotoCase extends AtmCase {
  /** "N": no bank machine. */
  isAtmCase?: string;
  /** 2: the record names a module. */
  dataType?: number;
  custName?: string;
}

/** What photos a CASE needs. */
export interface CasePhotoState {
  caseDto?: PhotoCase;
  casePicDto?: CasePicDto;
  casePicDefineDto?: CasePicDefineDto;
  /** The kinds of part photos that have an example: see `DemoPhoto`. */
  partReplacePicDefineList?: { uploadType: number }[];
  /** "Y" or "N". */
  isNeedUploadUpPartPhoto?: string;
  isNeedUploadDownPartPhoto?: string;
}

/** What the user says about the photos that he doesn't supply; "10" is yes, "20" is no. */
export interface NoPhotoReason {
  ifUpload: string | null;
  reason: string | null;
  hasPartReplace: string | null;
  /** "0" parts fitted and removed, "1" removed alone, "2" fitted alone. */
  partReplaceType: string | null;
  ifUploadUpPart: string | null;
  upPartReason: string | null;
  ifUploadDownPart: string | null;
  downPartReason: string | null;
}
