import { ByteBuffer, KiwiEndError } from '../../kiwi/ByteBuffer';
import { decodeKiwiBinarySchema } from '../../kiwi/binarySchema';
import { damagedSchema } from '../../kiwi/definitionsByName';
import { checkMessage } from './checkMessage';

/** Throws what is wrong with a schema, or with a message that should follow it. Neither is built for that, however much they claim to hold. */
export function checkKiwiSchemaBytes(schema: Uint8Array, message: Uint8Array): void {
  try {
    checkSchema(new ByteBuffer(schema));
  } catch (fault) {
    throw fault instanceof KiwiEndError ? new Error(damagedSchema) : fault;
  }
  checkMessage(decodeKiwiBinarySchema(schema), message);
}

function checkSchema(buffer: ByteBuffer): void {
  const count = buffer.readVarUint();
  if (count > maxDefinitions) throw new Error(tooComplex);
  let fieldCount = 0;
  for (let rest = count; rest > 0; rest--) {
    checkName(buffer.readString());
    if (buffer.readByte() > 2) throw new Error('Некорректный тип определения в .fig.');
    const count = buffer.readVarUint();
    fieldCount += count;
    if (fieldCount > maxFields) throw new Error(tooComplex);
    for (let rest = count; rest > 0; rest--) {
      checkName(buffer.readString());
      buffer.readVarInt();
      buffer.readByte();
      buffer.readVarUint();
    }
  }
  if (buffer.offset !== buffer.length) throw new Error(damagedSchema);
}

const tooComplex = 'Схема .fig слишком сложная.';
const maxDefinitions = 4096;
const maxFields = 40_000;

/** Some names mean something else in every record. */
function checkName(name: string): void {
  if (name.length > 256 || ['__proto__', 'prototype', 'constructor'].includes(name))
    throw new Error('Некорректное имя в схеме .fig.');
}
