import { failureMessage, isAbort } from '../failureMessage';
import { translate } from '../texts/translate';

/**
 * Hands over one file after the other. Pictures that can't come in are named in the answer, with the reasons, and the others come all the same. When
 * nothing else comes, or another kind of file can't, that fails.
 */
export async function takeEach(
  files: readonly File[],
  take: (file: File, place: number) => Promise<void>,
): Promise<string> {
  const refused = new Map<string, string[]>();
  let taken = 0;
  for (const [place, file] of files.entries()) {
    try {
      await take(file, place);
      taken++;
    } catch (failure) {
      if (isAbort(failure) || files.length === 1 || !isPicture(file)) throw failure;
      const reason = translate(failureMessage(failure));
      refused.set(reason, [...(refused.get(reason) ?? []), file.name]);
    }
  }
  const told = Array.from(refused, ([reason, names]) => `${names.join(', ')}: ${reason}`).join(' ');
  if (told && !taken) throw new Error(told);
  return told;
}

/** As the device names it: photos of a kind that no browser shows are pictures, too. */
function isPicture({ type }: File): boolean {
  return /^image\/(?!svg)/.test(type);
}
