/** What a kiwi file may hold. Files refer to definitions by their place in the list. */
export interface KiwiSchema {
  package?: string;
  definitions: KiwiDefinition[];
}

export interface KiwiDefinition extends KiwiPosition {
  name: string;
  /** Absent where a file has a kind that nobody knows. */
  kind?: 'ENUM' | 'STRUCT' | 'MESSAGE';
  fields: KiwiField[];
}

/** A field of a record, or a value of an enum. */
export interface KiwiField extends KiwiPosition {
  name: string;
  /** What its file calls it and goes on calling it, where that is another name. */
  nameInFile?: string;
  /** A native type or the name of a definition; values of enums have none. */
  type?: string;
  isArray: boolean;
  /** Read, but neither kept nor written. */
  isDeprecated: boolean;
  /** The id of a message's field, the number of an enum's value, the place in a struct, from 1. */
  value: number;
}

/** Where a name stands in the text of the schema, from 1. Both are 0 for a schema that was read from a file. */
export interface KiwiPosition {
  line: number;
  column: number;
}

export class KiwiSchemaError extends Error {
  readonly line: number;
  readonly column: number;

  constructor(message: string, { line, column }: KiwiPosition) {
    super(message);
    this.line = line;
    this.column = column;
  }
}

/** In the order of their numbers in files. */
export const nativeTypes = ['bool', 'byte', 'int', 'uint', 'float', 'string', 'int64', 'uint64'];

/** As error messages show names. */
export const quoted = JSON.stringify;
