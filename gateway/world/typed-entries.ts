import { newEntryId } from '../../src/app/work/pickers/picker-records.ts';
import { refuse } from '../router.ts';
import { models, specifications, type Model, type Specification } from './catalogue.ts';
import { customers, deviceBranches, type Customer, type DeviceBranch } from './customers.ts';

// The records that a work order's form names by their ids. An entry that the user has typed comes
// with the id "0": it is made here, unless there is one of its name by now.

export function customerFor(demanderCorp: string, customId: string, name: string): Customer {
  if (customId !== newEntryId) {
    return find(customers, { demanderCorp, customId }) ?? refuse('客户不存在，请重新选择！');
  }
  const named = { demanderCorp, customCorpName: name.trim() };
  const id = nextId(customers, 'customId');
  return find(customers, named) ?? add(customers, { ...named, customId: id, customCorp: id });
}

export function deviceBranchFor(
  { customId }: Customer,
  { branchId, branchName, ...place }: Omit<DeviceBranch, 'customId'>,
): DeviceBranch {
  if (branchId !== newEntryId) {
    return find(deviceBranches, { customId, branchId }) ?? refuse('设备网点不存在，请重新选择！');
  }
  const named = { customId, branchName: branchName.trim() };
  const id = nextId(deviceBranches, 'branchId');
  return find(deviceBranches, named) ?? add(deviceBranches, { ...place, ...named, branchId: id });
}

export function specificationFor(smallClassId: string, id: string, name: string): Specification {
  if (id !== newEntryId) {
    return find(specifications, { smallClassId, id }) ?? refuse('设备规格不存在，请重新选择！');
  }
  const named = { smallClassId, name: name.trim() };
  return (
    find(specifications, named) ??
    add(specifications, { ...named, id: nextId(specifications, 'id') })
  );
}

export function modelFor(brandId: string, smallClassId: string, id: string, name: string): Model {
  if (id !== newEntryId) {
    // A form keeps its model when the class changes.
    return find(models, { brandId, id }) ?? refuse('设备型号不存在，请重新选择！');
  }
  const named = { brandId, smallClassId, name: name.trim() };
  return find(models, named) ?? add(models, { ...named, id: nextId(models, 'id') });
}

function find<Row extends object>(rows: readonly Row[], fields: Partial<Row>): Row | undefined {
  const wanted = Object.entries(fields);
  return rows.find((row) => wanted.every(([name, value]) => row[name as keyof Row] === value));
}

function nextId<Row>(rows: readonly Row[], key: keyof Row): string {
  return `${Math.max(...rows.map((row) => Number(row[key]))) + 1}`;
}

function add<Row>(rows: Row[], row: Row): Row {
  rows.push(row);
  return row;
}
