import type { CallOptions, Server } from '../../core/server/server';
import type { Page } from '../../core/server/server-reply';
import type { FindPage } from '../../shared/pickers/search-list';
import { wholeList } from '../../shared/pickers/whole-list';
import type {
  DeviceBranch,
  DeviceModel,
  Engineer,
  Manager,
  Part,
  ServiceBranch,
} from './picker-records';

/** What sets one picker apart from the others: all of them are the `LookupPicker`. */
export interface Lookup<Row extends object> {
  title: string;
  /** In the search field; left out: there is nothing to search. */
  hint?: string;
  /** The field that tells the rows apart, and the one that names them. */
  key: keyof Row & string;
  name: keyof Row & string;
  /** Stands below the name. */
  detail?: (row: Row) => string;
  /** Whether a tap takes the row at once; else it marks it, and "确定" takes it. */
  tapTakes?: true;
  /** For entries that the user can add by their name; their key is empty. */
  adds?: {
    /** What is added, as "新网点". */
    noun: string;
    /** What such an entry has of the present choice. */
    keeps: (selected: Partial<Row>) => Partial<Row>;
  };
  /** The rows; `selected` is what the caller has handed over. */
  find: (server: Server, selected: Partial<Row>) => FindPage<Row>;
}

const root = '/api/wendro/kl/work-baseinfo';

/** Pages from the server, narrowed by a text in the field `filter` and by what `scope` gives. */
function paged<Row extends object>(
  endpoint: string,
  filter: string,
  scope: (selected: Partial<Row>) => object = () => ({}),
): Lookup<Row>['find'] {
  return (server, selected) => (text, pager, options) => {
    // Without a search the scope may have a text of its own.
    const query = { ...scope(selected), ...(text === undefined ? {} : { [filter]: text }) };
    return server.post<Page<Row>>(`${root}/${endpoint}`, { ...query, ...pager }, options);
  };
}

/** A list that is there as a whole, and is searched here. */
function whole<Row extends object>(
  name: keyof Row,
  load: (server: Server, options: CallOptions) => Promise<{ data: readonly Row[] } | undefined>,
): Lookup<Row>['find'] {
  return (server) =>
    (text = '', pager, options) =>
      wholeList(async () => {
        const reply = await load(server, options);
        const data = (reply?.data ?? []).filter((row) => `${row[name]}`.includes(text));
        return reply && { data };
      })(pager, options);
}

export const serviceBranches: Lookup<ServiceBranch> = {
  title: '选择服务站',
  hint: '根据 名称 搜索~',
  key: 'branchId',
  name: 'branchName',
  tapTakes: true,
  find: paged('queryServiceBranch', 'branchName'),
};

export const engineers: Lookup<Engineer> = {
  title: '选择人员',
  hint: '根据 姓名 搜索',
  key: 'engineerId',
  name: 'engineerName',
  tapTakes: true,
  find: paged('queryEngineer', 'engineerName', ({ serviceBranch }) => ({ serviceBranch })),
};

/** Lists the namesakes of the present one until the user searches. */
export const managers: Lookup<Manager> = {
  title: '选择服务主管',
  hint: '根据 姓名 搜索',
  key: 'userId',
  name: 'userName',
  find: paged('queryManager', 'userName', ({ userName }) => ({ userName })),
};

export const deviceBranches: Lookup<DeviceBranch> = {
  title: '选择设备网点',
  hint: '根据 名称 搜索~',
  key: 'branchId',
  name: 'branchName',
  detail: ({ bankName = '', bankSubBranchName = '' }) => `${bankName} ${bankSubBranchName}`,
  tapTakes: true,
  adds: {
    noun: '新网点',
    keeps: ({ bankCode, bankName, corpId }) => ({ bankCode, bankName, corpId }),
  },
  find: paged('queryDeviceBranch', 'branchName', ({ bankCode, serviceBranch }) => ({
    bankCode,
    serviceBranch,
  })),
};

export const deviceModels: Lookup<DeviceModel> = {
  title: '选择机器型号',
  hint: '根据 名称 搜索',
  key: 'modelId',
  name: 'modelName',
  find: whole('modelName', (server, options) =>
    server.get<DeviceModel[]>(`${root}/listDeviceModel`, options),
  ),
};

/** For parts that the caller has. */
export function partsOf(parts: readonly Part[]): Lookup<Part> {
  return {
    title: '选择备件',
    hint: '根据 名称 搜索',
    key: 'partId',
    name: 'partName',
    find: whole('partName', () => Promise.resolve({ data: parts })),
  };
}

/** Who of the bank goes with the engineer: name and phone in one text. */
export interface Escort {
  escort: string;
}

export function escortsOf(names: readonly string[]): Lookup<Escort> {
  const data = names.map((escort) => ({ escort }));
  return {
    title: '行方陪同人员',
    key: 'escort',
    name: 'escort',
    find: whole('escort', () => Promise.resolve({ data })),
  };
}
