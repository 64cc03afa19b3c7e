// One declaration per record: attribute names in order with their kinds. From it come the TypeScript type,
// fresh values, copies, equality, the wire form and the columns of a local table.
import { fromBase64, toBase64 } from './base64';
import { type DateTime, now, nullDate, nullDateTime, nullTime, timeNow, today } from './dateTime';

export type Column = 'text' | 'integer' | 'decimal' | 'boolean' | 'reference' | 'textReference' | 'binary';

export interface Field<T> {
  /** A fresh default value. */
  make(): T;
  /** The value of a wire member; a member of a wrong type throws. */
  read(wire: unknown): T;
  write(value: T): unknown;
  copy(value: T): T;
  equal(a: T, b: T): boolean;
  /** How a local table stores it; nested values have none. */
  column?: Column;
  /** Member name on the wire when it differs from the attribute. */
  wireName?: string;
}

export class WireError extends Error {
  override name = 'WireError';
}

type Check = (wire: unknown) => boolean;

function plain<T>(name: string, column: Column, initial: () => T, check: Check): Field<T> {
  return {
    make: initial,
    read(wire) {
      if (wire === null || wire === undefined) return initial();
      if (!check(wire)) throw new WireError(`${name} expected`);
      return wire as T;
    },
    write: (value) => value,
    copy: (value) => value,
    equal: (a, b) => a === b,
    column,
  };
}

// the server's database gives a text back only up to a zero: two that differ behind it would look the same
const isText: Check = (v) => typeof v === 'string' && !v.includes('\0');
const isInteger: Check = (v) => Number.isSafeInteger(v);
const isLike =
  (pattern: RegExp): Check =>
  (v) =>
    typeof v === 'string' && pattern.test(v);
const isDateTime = isLike(/^\d{4}-\d\d-\d\dT/);
// at the ends of the calendar another time zone needs a year of five digits, or one below zero
export const isOnCalendar = (moment: number) =>
  moment > Date.parse('0001-01-01') && moment < Date.parse('9999-12-31');

export const text: Field<string> = plain('text', 'text', () => '', isText);
export const integer: Field<number> = plain('integer', 'integer', () => 0, isInteger);
export const longInteger: Field<number> = plain('long integer', 'integer', () => 0, isInteger);
export const decimal: Field<number> = plain('decimal', 'decimal', () => 0, Number.isFinite as Check);
export const boolean: Field<boolean> = plain(
  'boolean',
  'boolean',
  () => false,
  (v) => typeof v === 'boolean',
);
/** The identifier of another row: 0 is the null identifier, NULL in a local table. */
export const reference: Field<number> = plain('identifier', 'reference', () => 0, isInteger);
export const textReference: Field<string> = plain('identifier', 'textReference', () => '', isText);
export const date: Field<string> = plain('date', 'text', () => nullDate, isLike(/^\d{4}-\d\d-\d\d$/));
export const time: Field<string> = plain('time', 'text', () => nullTime, isLike(/^\d\d:\d\d(:\d\d)?$/));
export const dateTime: Field<DateTime> = {
  ...plain('date-time', 'text', () => nullDateTime, isDateTime),
  read(wire) {
    if (wire === null || wire === undefined || wire === '') return nullDateTime;
    const moment = isDateTime(wire) ? Date.parse(wire as string) : Number.NaN;
    if (!isOnCalendar(moment)) throw new WireError('date-time expected');
    // one spelling, so that texts compare as instants do
    return new Date(moment).toISOString();
  },
};

export const binary: Field<Uint8Array> = {
  make: () => new Uint8Array(),
  read(wire) {
    if (wire === null || wire === undefined) return new Uint8Array();
    if (typeof wire !== 'string') throw new WireError('binary data expected');
    try {
      return fromBase64(wire);
    } catch {
      throw new WireError('base64 text expected');
    }
  },
  write: toBase64,
  copy: (value) => value,
  equal: (a, b) => a === b || (a.length === b.length && a.every((byte, i) => byte === b[i])),
  column: 'binary',
};

/** A file that the user picked: held as the browser's own object and uploaded by itself, never sent as JSON. */
export const fileContent: Field<Blob> = {
  make: () => new Blob(),
  read: () => new Blob(),
  write: () => '',
  copy: (value) => value,
  equal: (a, b) => a === b || (a.size === 0 && b.size === 0),
};

/** The same kind with another default, such as `Result`, which starts true. */
export function startingAt<T>(field: Field<T>, initial: T | (() => T)): Field<T> {
  const make = typeof initial === 'function' ? (initial as () => T) : () => field.copy(initial);
  return {
    ...field,
    make,
    read: (wire) => (wire === null || wire === undefined ? make() : field.read(wire)),
  };
}

/** The same kind, handed over as it is: for long lists that are replaced and never changed in place. */
export const shared = <T>(field: Field<T>): Field<T> => ({
  ...field,
  copy: (value) => value,
  equal: (a, b) => a === b,
});

export const todayDate = startingAt(date, today);
export const currentTime = startingAt(time, timeNow);
export const currentDateTime = startingAt(dateTime, now);

/** The same kind under another member name on the wire. */
export const wire = <T>(wireName: string, field: Field<T>): Field<T> => ({ ...field, wireName });

export function list<T>(item: Field<T>): Field<T[]> {
  return {
    make: () => [],
    read(value) {
      if (value === null || value === undefined) return [];
      if (!Array.isArray(value)) throw new WireError('list expected');
      return value.map((entry) => item.read(entry));
    },
    write: (value) => value.map((entry) => item.write(entry)),
    copy: (value) => value.map((entry) => item.copy(entry)),
    equal: (a, b) => a === b || (a.length === b.length && a.every((entry, i) => item.equal(entry, b[i]))),
  };
}

export type Fields = Record<string, Field<any>>;
export type Values<F extends Fields> = { [K in keyof F]: F[K] extends Field<infer T> ? T : never };

export interface RecordType<F extends Fields> extends Field<Values<F>> {
  readonly recordName: string;
  readonly fields: F;
  /** A new record with defaults, over which the given attributes are laid. */
  (values?: Partial<Values<F>>): Values<F>;
}

/** `export const XRec = record('XRec', {…}); export type XRec = RecordOf<typeof XRec>;` */
export type RecordOf<R> = R extends Field<infer T> ? T : never;

export function record<F extends Fields>(recordName: string, fields: F): RecordType<F> {
  type V = Values<F>;
  const names = Object.keys(fields);
  const each = (value: (name: string, field: Field<unknown>) => unknown) => {
    const made: Record<string, unknown> = {};
    for (const name of names) made[name] = value(name, fields[name]);
    return made as V;
  };
  const create = (values: Partial<V> = {}) =>
    each((name, field) => (values[name] === undefined ? field.make() : values[name]));
  return Object.assign(create, {
    recordName,
    fields,
    make: () => create(),
    read(value: unknown) {
      if (value === null || value === undefined) return create();
      if (typeof value !== 'object' || Array.isArray(value)) throw new WireError(`${recordName} expected`);
      return each((name, field) => {
        try {
          return field.read((value as Record<string, unknown>)[field.wireName ?? name]);
        } catch (error) {
          throw error instanceof WireError ? new WireError(`${name}: ${error.message}`) : error;
        }
      });
    },
    write(value: V) {
      const written: Record<string, unknown> = {};
      for (const name of names) written[fields[name].wireName ?? name] = fields[name].write(value[name]);
      return written;
    },
    copy: (value: V) => each((name, field) => field.copy(value[name])),
    equal: (a: V, b: V) => a === b || names.every((name) => fields[name].equal(a[name], b[name])),
  }) as unknown as RecordType<F>;
}

/** A record with one attribute that holds another record: the shape in which queries hand out their rows. */
export function wrapper<K extends string, T>(attribute: K, carried: Field<T>, wireName?: string) {
  const field = wireName ? wire(wireName, carried) : carried;
  return record(`${attribute}Record`, { [attribute]: field } as Record<K, Field<T>>);
}

/** The record of a static list; most have just these four. */
export const staticListRec = <F extends Fields>(name: string, extra: F = {} as F) =>
  record(name, { Id: integer, Label: text, Order: integer, Is_Active: boolean, ...extra });
