// Fixed lists of values (statuses, types, menu items). App and server import the same declaration; code names
// a member and gets its identifier: `MessageStatus.sent`.

export interface StaticRow {
  Id: number;
  Label: string;
  Order: number;
  Is_Active: boolean;
}

type Given = Partial<StaticRow> & Record<string, unknown>;
export type StaticList<M extends Record<string, Given>> = { readonly [K in keyof M]: number } & {
  readonly rows: (StaticRow & M[keyof M])[];
  /** The identifier of a member whose name is known only at run time; 0 when there is none. */
  idOf(member: string): number;
  memberOf(id: number): string;
  row(id: number): (StaticRow & M[keyof M]) | undefined;
};

/** Members in order; `Id` and `Order` count from 1 and `Label` is the member's name unless given. */
export function staticList<M extends Record<string, Given>>(members: M): StaticList<M> {
  const names = Object.keys(members);
  const rows = names.map((name, i) => ({
    Id: i + 1,
    Label: name,
    Order: i + 1,
    Is_Active: true,
    ...members[name],
  }));
  const ids = Object.fromEntries(names.map((name, i) => [name, rows[i].Id]));
  return {
    ...ids,
    rows,
    idOf: (member: string) => ids[member] ?? 0,
    memberOf: (id: number) => names[rows.findIndex((row) => row.Id === id)] ?? '',
    row: (id: number) => rows.find((row) => row.Id === id),
  } as unknown as StaticList<M>;
}
