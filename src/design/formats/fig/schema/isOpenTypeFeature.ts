import type { OpenTypeFeature } from './FigEnums';
import { builtinFigSchema } from './figSchema';

/** Whether files have a name for a feature that has no field of its own. */
export function isOpenTypeFeature(tag: string): tag is OpenTypeFeature {
  names ??= new Set(
    builtinFigSchema()
      .definitions.find(({ name }) => name === 'OpenTypeFeature')
      ?.fields.map(({ name }) => name),
  );
  return names.has(tag);
}

let names: ReadonlySet<string> | undefined;
