import type { CallOptions, Server } from '../../core/server/server';
import type { CaseCheck } from '../frame/case-checks';
import type { RecordLine } from './record-lines';

type Reply<Data> = Promise<{ data?: Data | null } | undefined>;

/** What the server answers to a deletion; only some registers tell more than that it is done. */
export interface Removal {
  returnCode?: number;
  message?: string;
}

/** Describes what is recorded for a CASE: its list, and the way to its forms. */
export interface Register<Data, Row> {
  /** The path of its screens: "add" for a new record, "mod" for a changed one. */
  folder: string;
  /** `rows` is undefined as long as nobody knows them. */
  title(rows?: readonly Row[]): string;
  /** Explains the buttons of the records. */
  note?: string;
  canPull?: true;

  load(server: Server, workCode: string, options?: CallOptions): Reply<Data>;
  rowsIn(data: Data): readonly Row[] | null | undefined;
  idOf(row: Row): string | number | undefined;
  /** In groups that belong together. */
  linesOf(row: Row, data: Data): RecordLine[][];

  /** Whether a record can be added; left out: always. */
  canAdd?(data?: Data): boolean;
  beforeAdd?: CaseCheck;
  /** What the form takes besides the number of the CASE. */
  addQuery?(data?: Data): object;

  canChange(row: Row): boolean;
  beforeChange?(row: Row): CaseCheck;
  changeQuery(row: Row, data?: Data): object;

  removalQuestion(row: Row): string;
  remove(server: Server, row: Row, options: CallOptions): Reply<Removal>;
  /** What the user reads after a removal; left out: the list alone shows it. */
  tellRemoval?(removal: Removal): string;
}
