import type { FormGroup } from '@angular/forms';
import { serialsIn } from '../../core/forms/entered-texts';
import type { PageQuery } from '../../core/pages/page-open';
import type { CallOptions, Server } from '../../core/server/server';
import type { Fact } from '../../shared/cards/facts';
import type { Obstacle } from '../frame/case-checks';
import type { Field } from './field-lists';
import type { Register } from './register';

/** A value that goes along with what the user enters; one with a label must be there. */
export type Carried<Name = string> = [name: Name, value: unknown, label?: string];

/** Describes the form for a new or a changed record of a register. */
export interface EntryForm<Data> {
  title: string;
  register: Register<object, object>;
  isNew: boolean;
  /** The controls stand in the order in which a submit names what is missing. */
  newForm(): FormGroup;
  load(
    server: Server,
    query: PageQuery,
    options: CallOptions,
  ): Promise<{ data?: Data | null } | undefined>;
  /** Why nothing can be entered yet. */
  obstacle?(data: Data): Obstacle | false;
  /** What is filled in, by the names of the fields. */
  known(data: Data): object;
  facts(data: Data): Fact[];
  fields(data: Data, values: FormGroup['value']): Field[];
  /** First the CASE; for a changed record also the id by which the register knows it. */
  carried(data: Data, query: PageQuery): [Carried<'ycaseId'>, ...Carried[]];
  submitUrl: string;
}

/** The machines of a CASE by their serial numbers, which the bank joins with commas. */
export function machineField(code?: string | null): Field {
  return {
    name: 'deviceCode',
    label: '机器制造号',
    kind: 'choice',
    required: true,
    hint: '请选择机器制造号',
    options: machinesIn(code).map((value) => ({ value, label: value })),
  };
}

/** Fills in the machine where there is nothing to choose. */
export function onlyMachine(code?: string | null): { deviceCode?: string } {
  const serials = machinesIn(code);
  return serials.length === 1 ? { deviceCode: serials[0] } : {};
}

function machinesIn(code?: string | null): string[] {
  return code == null ? [] : serialsIn(code);
}

/** What a stored record is about: none of it can be changed. */
export function storedFacts(stored: {
  caseId?: string;
  deviceTypeName?: string;
  deviceCode?: string;
}): Fact[] {
  return [
    { label: 'CASE编号', value: stored.caseId },
    { label: '机器型号', value: stored.deviceTypeName },
    { label: '机器制造号', value: stored.deviceCode },
  ];
}
