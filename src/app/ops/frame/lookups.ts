import type { Server } from '../../core/server';
import type { Page } from '../../core/server-reply';
import type { Detail } from '../../shared/pickers/pick-list';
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
  /** What stands below the name. */
  details?: readonly Detail<Row>[];
  /** Whether a tap takes the row at once; else it marks it, and "确定" takes it. */
  tapTakes?: true;
  /** What the user can add by its name, as "新网点"; such an entry has an empty key. */
  adds?: string;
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
  load: (server: Server) => Promise<{ data: readonly Row[] } | undefined>,
): Lookup<Row>['find'] {
  return (server) =>
    (text = '', pager, options) =>
      wholeList(async () => {
        const reply = await load(server);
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
  details: [({ bankName = '', bankSubBranchName = '' }) => `${bankName} ${bankSubBranchName}`],
  tapTakes: true,
  adds: '新网点',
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
  find: whole('modelName', (server) => server.get<DeviceModel[]>(`${root}/listDeviceModel`)),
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
