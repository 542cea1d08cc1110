import { z } from 'zod';
import { isSeen, typedLine } from '../answers/typedText';

/** What others call somebody. A name that nobody can see counts as none. */
export const displayName = typedLine
  .transform((name) => (isSeen(name) ? name : ''))
  .pipe(z.string().max(64, 'Имя может быть не длиннее 64 символов.'));
