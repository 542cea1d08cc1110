/**
 * The text without its document type. Older drawing programs declare short names for addresses there, which are written out; one that declares
 * anything else is refused, unless that `isSkipped`.
 */
export function withoutDocumentType(text: string, isSkipped = false): string {
  const documentType = /<!DOCTYPE[^>[]*(?:\[([^\]]*)\]\s*)?>/iy;
  documentType.lastIndex = Math.max(0, text.search(/<!DOCTYPE/i));
  const [type = '', declarations = ''] = documentType.exec(text) ?? [];
  const values = new Map<string, string>();
  const others = (isSkipped ? declarations.replaceAll("'", '"') : declarations).replace(
    plainEntity,
    (_, name, value) => {
      values.set(name, value);
      return '';
    },
  );
  const content = text.replace(type, '');
  if ((others.trim() && !isSkipped) || /<!ENTITY/i.test(content))
    throw new Error('SVG entities and internal document declarations are not allowed.');
  if (!values.size) return content;
  let uses = 0;
  return content.replace(/&([\w.-]+);/g, (reference, name) =>
    ++uses > mostUses ? reference : (values.get(name) ?? reference),
  );
}

/** A name for a short text, which holds neither markup nor other names. */
const plainEntity = /<!ENTITY\s+([\w.-]+)\s+"([^"&<%]{0,100})"\s*>/g;

/** So few can't make a document much longer. */
const mostUses = 1000;
