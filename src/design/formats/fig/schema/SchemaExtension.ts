import { type KiwiDefinition, type KiwiField, type KiwiSchema, nativeTypes } from '../../kiwi/KiwiSchema';
import { builtinFigSchema } from './figSchema';

/**
 * The schema of a file with all that written values need beyond it. An old file doesn't know what newer designs have; such types, fields and
 * values get the numbers that they have everywhere.
 */
export class SchemaExtension {
  /** How much the file's own schema has lacked so far. */
  additions = 0;
  private readonly own: Map<string, NamedFields>;
  private readonly latest = namedFields(builtinFigSchema());

  constructor(schema: KiwiSchema) {
    this.own = namedFields(schema);
  }

  get schema(): KiwiSchema {
    const withFields = ({ definition, fields }: NamedFields) => ({ ...definition, fields: [...fields.values()] });
    return { definitions: Array.from(this.own.values(), withFields) };
  }

  requireValue(type: string, value: unknown): void {
    if (Array.isArray(value)) for (const entry of value) this.requireValue(type, entry);
    else if (typeof value === 'string') this.requireField(type, value);
    else if (typeof value === 'object' && value !== null && !ArrayBuffer.isView(value)) this.requireRecord(type, value);
  }

  private requireRecord(type: string, record: object): void {
    for (const [name, value] of Object.entries(record)) {
      const field = value === undefined || value === null ? undefined : this.requireField(type, name);
      if (field?.type && !nativeTypes.includes(field.type)) this.requireValue(field.type, value);
    }
  }

  /** The field of a record or the value of an enum, added where only the latest schema has it. */
  private requireField(type: string, name: string): KiwiField | undefined {
    const own = this.own.get(type);
    const known = own?.fields.get(name);
    if (known) return known;
    const field = this.latest.get(type)?.fields.get(name);
    const isFree = own && field && own.definition.kind !== 'STRUCT' && !own.numbers.has(field.value);
    if (!isFree) return undefined;
    this.additions += 1;
    own.fields.set(name, field);
    own.numbers.add(field.value);
    if (field.type) this.requireType(field.type);
    return field;
  }

  /** Structs are written whole and so are known whole; messages get those fields that are written. */
  private requireType(type: string): void {
    const latest = this.latest.get(type);
    if (!latest || this.own.has(type)) return;
    const { definition } = latest;
    const isMessage = definition.kind === 'MESSAGE';
    this.own.set(type, isMessage ? { definition, fields: new Map(), numbers: new Set() } : latest);
    if (!isMessage) for (const field of definition.fields) if (field.type) this.requireType(field.type);
  }
}

interface NamedFields {
  definition: KiwiDefinition;
  fields: Map<string, KiwiField>;
  numbers: Set<number>;
}

function namedFields({ definitions }: KiwiSchema): Map<string, NamedFields> {
  return new Map(
    definitions.map((definition) => {
      const fields = new Map(definition.fields.map((field) => [field.name, field]));
      return [definition.name, { definition, fields, numbers: new Set(definition.fields.map(({ value }) => value)) }];
    }),
  );
}
