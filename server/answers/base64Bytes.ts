import { z } from 'zod';
import { unreadableRequest } from './answerErrors';

/** Bytes as a Base64 text, written just as an encoder does: decoding forgives what isn't Base64, but devices don't. */
export const base64Bytes = z.string().transform((text, context) => {
  const bytes = Buffer.from(text, 'base64');
  if (bytes.toString('base64') !== text) context.addIssue(unreadableRequest);
  return bytes;
});
