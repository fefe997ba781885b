import type { DemanderCustom, DeviceBranchQuery, DeviceBranchRecord } from './device-archive';

/** A level on the way from the top of the tree to the one that is shown. */
export interface BranchTreeNode {
  code: string | number;
  name: string;
  type: 'corp' | 'branch';
}

/** Where in the tree the user is. Each step makes a new place; what is asked for follows from it. */
export interface Place {
  /** The text of the search, which stays on the levels below; undefined until the user has searched. */
  text?: string;
  /** Whether the way began with the branches that the text has found, and not with the customers. */
  isFound?: boolean;
  /** The customer whose branches are shown. */
  customId?: string | number;
  customCorp?: string;
  /** The top level first; empty there. */
  nodeRouterArray: readonly BranchTreeNode[];
}

/** The customers. */
export function atTop(text?: string): Place {
  return { text, nodeRouterArray: [] };
}

/** The branches of all customers that a text finds; without one, the customers. */
export function found(text: string): Place {
  return { ...atTop(text), isFound: !!text };
}

export function inCustomer({ text }: Place, customer: DemanderCustom): Place {
  const { customId, customCorp, customCorpName: name } = customer;
  const code = Number(customId) === 0 ? customCorp : customId;
  return { text, customId, customCorp, nodeRouterArray: [{ code, name, type: 'corp' }] };
}

/** `customId`: of the customer under which the branch was listed. */
export function inBranch(
  place: Place,
  { branchId: code, branchName: name }: DeviceBranchRecord,
  customId = place.customId,
): Place {
  const nodeRouterArray = [...place.nodeRouterArray, { code, name, type: 'branch' as const }];
  return { ...place, customId, nodeRouterArray };
}

export function above(place: Place): Place {
  const nodeRouterArray = place.nodeRouterArray.slice(0, -1);
  return nodeRouterArray.length ? { ...place, nodeRouterArray } : atTop(place.text);
}

/** What to ask for the branches of a place. */
export function branchQuery({ text, customId, customCorp, ...place }: Place): DeviceBranchQuery {
  const node = place.nodeRouterArray.at(-1);
  const upperBranchId = node && (node.type === 'corp' ? 0 : node.code);
  return { customId, customCorp, upperBranchId, matchFilter: text, enabled: 'Y' };
}
