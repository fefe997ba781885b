// Used by the gateway too: records and codes alone, no imports.

/** A message about a work order. The file ids are "0" where there is none. */
export interface WorkChatMessage {
  id: string;
  userId: string;
  userName: string;
  corpName: string;
  faceImg: string;
  content: string;
  fileId: string;
  /** Whether the file is a picture. */
  img: boolean;
  thumbnail: string;
  createTime: number;
  /** Rises from one message of the order to the next. */
  msgOrder: number;
  /** "pending" while the server still works on it. */
  status?: string;
}

export const QueryType = {
  /** The newest messages. */
  FIRST_QUERY: 0,
  /** The messages before `orderForMore`. */
  QUERY_MORE: 1,
  /** The messages from `orderForLatest` on, beginning with the oldest. */
  QUERY_LATEST: 2,
} as const;

export const MsgType = { TEXT: '1', IMAGE: '2' } as const;

export const chatLimits = {
  pageSize: 20,
  /** How long a text can be, in characters. */
  length: 500,
  /** How long a message can be recalled, in milliseconds. */
  recall: 120_000,
} as const;
