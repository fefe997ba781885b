// Used by the gateway too: records and plain functions, no imports.

/** What customers rate of a service company: a label and a score for each number of stars. */
export interface ServiceEvaluate {
  id: string;
  name: string;
  /** Joined by commas, as are the scores. */
  labels: string;
  scores: string;
}

export interface ServiceEvaluateTag {
  tagName: string;
}

/** The score that one index was given. */
export interface WorkEvaluateIndexDto {
  evaluateId: string;
  score: string;
}

/** What a customer has said of an order. */
export interface WorkEvaluateDto {
  workId: string;
  remark: string | null;
  operateTime: number;
  workEvaluateIndexDtoList: WorkEvaluateIndexDto[] | null;
  workEvaluateTagDtoList: ServiceEvaluateTag[] | null;
  demanderCorpName: string;
  /** How many orders there were in the period that was asked for. */
  workNum: number;
}

/** The labels or scores of an index, one for each star. */
export function starsOf(joined?: string | null): string[] {
  return joined ? joined.split(',') : [];
}
