// Used by the gateway too: records and constants alone, no imports.

/** A message of the message centre; every field is a text. */
export interface PushMessage {
  msgid: string;
  /** The sending app, one of `MessageApp`. */
  appid: string;
  sendername: string;
  /** "yyyy-MM-dd hh:mm:ss" */
  sendtime: string;
  title: string;
  /** With markup. */
  content: string;
  weburl: string;
  /** A route of this app, with its query. */
  appurl: string;
  wechaturl: string;
  num: string;
  /** "1" once the user has read it. */
  read: string;
}

/** The services of the platform that send messages. */
export const MessageApp: Readonly<Record<string, string>> = {
  10000: '账户服务',
  10001: '工单服务',
  10002: '备件服务',
};
