// Used by the gateway too: records alone, no imports.

/** The signed-in user, as the server sends him. */
export interface UserInfo {
  userId: string;
  /** The account's name. */
  username: string;
  /** The person's certified name. */
  userName: string;
  nickname: string;
  logonId: string;
  mobile: string;
  mobiles: string[];
  email: string;
  /** "1" male, "2" female. */
  sex: string;
  signature: string;
  regionCode: string;
  regionName: string;
  provinceName: string;
  cityName: string;
  /** File ids of the portrait; "0" or empty: none. */
  faceImg: string;
  faceImgBig: string;
  /** Real-name certified. */
  isUserReal: boolean;
  existPassword: boolean;
}

/** A corporation of the user. */
export interface Corp extends Partial<CorpRoles> {
  corpId: string;
  corpName: string;
  shortName: string;
}

/** What a corporation is on the platform, each "Y" when it holds. */
export interface CorpRoles {
  serviceDemander: string;
  serviceProvider: string;
  deviceUser: string;
}
