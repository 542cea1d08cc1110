/*
 * Moves a buffer's cursor past values of a schema's types, by functions that are built on first
 * use and then remembered. A field leads to the skip of its type, a list repeats that for its
 * entries, and records lead back to the skips of their own fields. The maps of a skipper serve all
 * its calls, so its schema must not change once it is built.
 */
import type { ByteBuffer } from './ByteBuffer';
import { definitionsByName } from './definitionsByName';
import { type KiwiDefinition, type KiwiField, type KiwiSchema, quoted } from './KiwiSchema';
import { nativeSkips, type Skip } from './nativeSkips';
import { invalidMessage } from './recordCodecs';
import { forEachEntry } from './valueCodecs';

/** Finds the end of values without making them. */
export interface KiwiSkipper {
  definition(name: string): KiwiDefinition;
  fieldsById(name: string): Map<number, KiwiField>;
  skipField(field: KiwiField, buffer: ByteBuffer): void;
  skipValue(type: string, buffer: ByteBuffer): void;
}

export function buildKiwiSkipper(schema: KiwiSchema): KiwiSkipper {
  const definitions = definitionsByName(schema);
  const fieldMaps = new Map<string, Map<number, KiwiField>>();
  // A copy, so that the definitions of one schema don't get into the map that every skipper starts
  // from.
  const typeSkips = new Map(nativeSkips);
  const fieldSkips = new Map<KiwiField, Skip>();

  function definition(name: string): KiwiDefinition {
    const definition = definitions.get(name);
    if (!definition) throw new Error(`Invalid type ${quoted(name)}`);
    return definition;
  }

  // Where two fields share an id, the later one wins.
  function fieldsById(name: string): Map<number, KiwiField> {
    return remembered(fieldMaps, name, () => new Map(definition(name).fields.map((field) => [field.value, field])));
  }

  function skipOfField(field: KiwiField): Skip {
    return remembered(fieldSkips, field, () => {
      const { name, type, isArray } = field;
      if (type === undefined) throw new Error(`Invalid type null for field ${quoted(name)}`);
      if (isArray && type === 'byte') return (buffer) => buffer.skipByteArray();
      const skip = skipOfType(type);
      return isArray ? (buffer) => forEachEntry(buffer, skip) : skip;
    });
  }

  // A record's skip is remembered before it looks at its fields, so a record that holds itself
  // finds its own entry instead of being built without end.
  function skipOfType(type: string): Skip {
    return remembered(typeSkips, type, () => {
      const { name, kind, fields } = definition(type);
      if (kind === 'ENUM') return (buffer) => buffer.readVarUint();
      return kind === 'STRUCT' ? skipOfStruct(fields) : skipOfMessage(name);
    });
  }

  // Records can hold each other, so both look for what skips their fields only when they meet some.

  function skipOfStruct(fields: KiwiField[]): Skip {
    let skips: Skip[] | undefined;
    return (buffer) => {
      skips ??= fields.map(skipOfField);
      for (const skip of skips) skip(buffer);
    };
  }

  function skipOfMessage(name: string): Skip {
    const skips: Skip[] = [];
    return (buffer) => {
      // Ids and values alternate up to id 0: in 1, 9, 0 the id 1 leads to the skip of its field,
      // which passes the 9, and the 0 ends the message.
      for (let id = buffer.readVarUint(); id !== 0; id = buffer.readVarUint()) {
        skips[id] ??= skipOfId(name, id);
        skips[id](buffer);
      }
    };
  }

  // The end of a field can't be found without its type, so an unknown id is an error and can't be
  // passed over.
  function skipOfId(name: string, id: number): Skip {
    const field = fieldsById(name).get(id);
    if (!field) throw new Error(invalidMessage);
    return skipOfField(field);
  }

  return {
    definition,
    fieldsById,
    // Some skips have read the value; nothing of it may get out.
    skipField(field, buffer) {
      skipOfField(field)(buffer);
    },
    skipValue(type, buffer) {
      skipOfType(type)(buffer);
    },
  };
}

/**
 * If create throws, nothing is remembered and the next call tries again.
 */
function remembered<Key, Value>(known: Map<Key, Value>, key: Key, create: () => Value): Value {
  const found = known.get(key);
  if (found !== undefined) return found;
  const value = create();
  known.set(key, value);
  return value;
}
