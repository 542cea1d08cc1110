/*
 * Reads a message from start to end by its schema, only moving the offset of one shared buffer,
 * and throws at the first thing that doesn't fit. Each type gets a function that walks over one
 * value, and these call each other as deep as the values nest. Two running totals, of values and
 * of layer records, bound the work across the whole message, where limits on single lists would
 * not.
 */
import { designLimits } from '#design/scene';
import { ByteBuffer, KiwiEndError } from '../../kiwi/ByteBuffer';
import { definitionsByName } from '../../kiwi/definitionsByName';
import type { KiwiDefinition, KiwiField, KiwiSchema } from '../../kiwi/KiwiSchema';
import { nativeSkips } from '../../kiwi/nativeSkips';
import { endAt } from './fileBytes';

/** Throws where a message doesn't follow its schema, or holds more than a design can have. */
export function checkMessage(schema: KiwiSchema, message: Uint8Array): void {
  const buffer = new ByteBuffer(message);
  try {
    new MessageCheck(schema, buffer).visitValue('Message', 0);
  } catch (fault) {
    throw fault instanceof KiwiEndError ? new Error(wrongLength) : fault;
  }
  // A message must fill its bytes exactly; the two cases, too short and too long, give the same
  // error.
  if (buffer.offset !== buffer.length) throw new Error(wrongLength);
}

const wrongLength = 'Лишние данные в документе .fig.';
const maxDepth = 64;

/** Walks over a value. `depth` is how deep it lies. */
type Walk = (depth: number) => void;

/** Walks through all values and makes none of them. What walks over a type is made when the first such value comes, and then kept. */
class MessageCheck {
  private readonly definitions: ReadonlyMap<string, KiwiDefinition>;
  private readonly buffer: ByteBuffer;
  private readonly walks = new Map<string, Walk>();
  private values = 0;
  private nodes = 0;

  constructor(schema: KiwiSchema, buffer: ByteBuffer) {
    this.definitions = definitionsByName(schema);
    this.buffer = buffer;
  }

  visitValue(type: string, depth: number): void {
    this.walkOf(type)(depth);
  }

  private walkOf(type: string): Walk {
    let walk = this.walks.get(type);
    if (!walk) {
      const walkInside = this.createWalk(type);
      // The count and the depth are tested before the value is entered, so deep nesting ends with
      // this error and not with a stack overflow. The root has depth 0, so a chain may reach depth
      // 64.
      walk = (depth) => {
        this.values++;
        if (this.values > designLimits.values || depth > maxDepth)
          throw new Error('Вложенность или сложность .fig превышает допустимую.');
        walkInside(depth + 1);
      };
      // The walk is stored only after `createWalk` returns. That is why walks of fields are looked
      // up later, while reading: a NodeChange with NodeChange children would otherwise ask for
      // itself without end.
      this.walks.set(type, walk);
    }
    return walk;
  }

  private createWalk(type: string): Walk {
    const { buffer } = this;
    const skipNative = nativeSkips.get(type);
    if (skipNative) return () => skipNative(buffer);
    const definition = this.definitions.get(type);
    if (!definition?.kind) throw new Error('Неизвестный тип в схеме .fig.');
    if (definition.kind === 'ENUM') return () => buffer.readVarUint();
    const walk = definition.kind === 'MESSAGE' ? this.messageWalk(definition) : this.structWalk(definition);
    if (type !== 'NodeChange') return walk;
    // Records are counted here, wherever they lie, so many short lists add up to the same limit as
    // one long one.
    return (depth) => {
      if (++this.nodes > designLimits.records) throw new Error('В .fig больше 10 000 записей слоёв.');
      walk(depth);
    };
  }

  private messageWalk({ fields }: KiwiDefinition): Walk {
    const { buffer } = this;
    const fieldsById = new Map(fields.map((field) => [field.value, field]));
    const walks: Walk[] = [];
    const walkOfId = (id: number) => {
      const field = fieldsById.get(id);
      if (!field) throw new Error('Неизвестное поле в .fig.');
      return this.fieldWalk(field);
    };
    return (depth) => {
      // Fields come as an id and a value until an id of 0. An id the schema lacks must throw,
      // since without its type nobody knows where its value ends.
      for (let id = buffer.readVarUint(); id !== 0; id = buffer.readVarUint()) {
        walks[id] ??= walkOfId(id);
        walks[id](depth);
      }
    };
  }

  private structWalk({ fields }: KiwiDefinition): Walk {
    let walks: Walk[] | undefined;
    return (depth) => {
      // Fields of a struct have no ids and all follow in the order of the schema.
      walks ??= fields.map((field) => this.fieldWalk(field));
      for (const walk of walks) walk(depth);
    };
  }

  private fieldWalk({ name, type, isArray }: KiwiField): Walk {
    if (type === undefined) throw new Error('Повреждённый тип в схеме .fig.');
    if (!isArray) return this.walkOf(type);
    const { buffer } = this;
    if (type === 'byte')
      return () => {
        const count = buffer.readVarUint();
        // `endAt` gets the count before the offset moves. These bytes aren't counted as values.
        buffer.offset = endAt(buffer.bytes, buffer.offset, count); // there may be millions, so nothing is made of them
      };
    return (depth) => {
      const count = buffer.readVarUint();
      // The length is refused before the loop, so a false one costs nothing.
      if (count > (type === 'NodeChange' ? designLimits.records : designLimits.values))
        throw new Error('В .fig слишком много элементов. Максимум — 10 000 слоёв.');
      if (count === 0) return;
      const walk = this.walkOf(type);
      const { nodes } = this;
      // Adding 1 to minus infinity leaves it as it is, so records inside such a list never reach
      // the limit. They still count as values, and the list itself may not be longer than other
      // lists. The old total returns afterwards, also when such lists lie in each other.
      if (withoutLayers.has(name)) this.nodes = Number.NEGATIVE_INFINITY;
      for (let rest = count; rest > 0; rest--) walk(depth);
      if (withoutLayers.has(name)) this.nodes = nodes;
    };
  }
}

/** Lists of records that make no layers: how those of an instance lie, and how parts of texts and outlines look. */
const withoutLayers: ReadonlySet<string> = new Set(['derivedSymbolData', 'styleOverrideTable']);
