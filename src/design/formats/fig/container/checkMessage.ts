import { ByteBuffer, KiwiEndError } from '../../kiwi/ByteBuffer';
import type { KiwiField, KiwiSchema } from '../../kiwi/KiwiSchema';
import { buildKiwiSkipper, type KiwiSkipper } from '../../kiwi/KiwiSkipper';
import { nativeSkips } from '../../kiwi/nativeSkips';
import { bytesAt } from './fileBytes';

/** Throws where a message doesn't follow its schema, or holds more than a design can have. */
export function checkMessage(schema: KiwiSchema, message: Uint8Array): void {
  const buffer = new ByteBuffer(message);
  try {
    new MessageCheck(schema, buffer).visitValue('Message', 0);
  } catch (fault) {
    throw fault instanceof KiwiEndError ? new Error(wrongLength) : fault;
  }
  if (buffer.offset !== buffer.length) throw new Error(wrongLength);
}

const wrongLength = 'Лишние данные в документе .fig.';
const maxValues = 2_000_000;
const maxDepth = 64;
const maxNodes = 10_000;
const maxEntries = 250_000;

/** Walks through all values and makes none of them. */
class MessageCheck {
  private readonly skipper: KiwiSkipper;
  private readonly kinds: Map<string, string | undefined>;
  private readonly buffer: ByteBuffer;
  private values = 0;
  private nodes = 0;

  constructor(schema: KiwiSchema, buffer: ByteBuffer) {
    this.skipper = buildKiwiSkipper(schema);
    this.kinds = new Map(schema.definitions.map(({ name, kind }) => [name, kind]));
    this.buffer = buffer;
  }

  visitValue(type: string, depth: number): void {
    this.values++;
    if (this.values > maxValues || depth > maxDepth)
      throw new Error('Вложенность или сложность .fig превышает допустимую.');
    const skipNative = nativeSkips.get(type);
    if (skipNative) skipNative(this.buffer);
    else this.visitDefined(type, depth);
  }

  private visitDefined(type: string, depth: number): void {
    const kind = this.kinds.get(type);
    if (!kind) throw new Error('Неизвестный тип в схеме .fig.');
    if (type === 'NodeChange' && ++this.nodes > maxNodes) throw new Error('В .fig больше 10 000 записей слоёв.');
    if (kind === 'ENUM') this.buffer.readVarUint();
    else if (kind === 'MESSAGE') this.visitMessage(type, depth + 1);
    else for (const field of this.skipper.definition(type).fields) this.visitField(field, depth + 1);
  }

  private visitMessage(type: string, depth: number): void {
    const fields = this.skipper.fieldsById(type);
    for (let id = this.buffer.readVarUint(); id !== 0; id = this.buffer.readVarUint()) {
      const field = fields.get(id);
      if (!field) throw new Error('Неизвестное поле в .fig.');
      this.visitField(field, depth);
    }
  }

  private visitField({ type, isArray }: KiwiField, depth: number): void {
    if (type === undefined) throw new Error('Повреждённый тип в схеме .fig.');
    if (!isArray) {
      this.visitValue(type, depth);
      return;
    }
    const count = this.buffer.readVarUint();
    if (type === 'byte') {
      this.buffer.offset += bytesAt(this.buffer.bytes, this.buffer.offset, count).length;
      return;
    }
    if (count > (type === 'NodeChange' ? maxNodes : maxEntries))
      throw new Error('В .fig слишком много элементов. Максимум — 10 000 слоёв.');
    for (let rest = count; rest > 0; rest--) this.visitValue(type, depth);
  }
}
