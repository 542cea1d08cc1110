import { fileKindByName } from './fileKinds';

/**
 * The files that come with a paste. Some systems send their names along as a text, which then means nothing else: `areNamed`. A picture that was
 * copied in a program is called "image" by every browser, and may come in several types, of which one stays.
 */
export function copiedFiles(data: DataTransfer): { files: File[]; areNamed: boolean } {
  const files = [...data.files];
  const names = new Set(files.flatMap(namesOf));
  const text = data.getData('text/html') ? '' : data.getData('text/plain');
  const lines = text
    .normalize()
    .split(/[\r\n]+/)
    .filter(Boolean);
  const areNamed = lines.length > 0 && lines.every((line) => names.has(line.slice(line.lastIndexOf('/') + 1)));
  const forms = areNamed ? [] : files.filter(({ name }) => /^image\.\w+$/i.test(name));
  const best = forms.find(fileKindByName) ?? forms[0];
  return { files: files.filter((file) => file.type === best?.type || !forms.includes(file)), areNamed };
}

/** A Mac may hide the ending. */
function namesOf({ name }: File): string[] {
  const whole = name.normalize();
  return [whole, whole.replace(/\.\w+$/, '')];
}
