import { serverAbilities } from './serverAbilities';

/** The fields for a request, if the server takes more than every server knows, and else none: others may refuse them. */
export async function extraFields<Fields extends object>(fields: Fields): Promise<Partial<Fields>> {
  const { takesMore } = await serverAbilities().catch(() => ({ takesMore: false }));
  return takesMore ? fields : {};
}
