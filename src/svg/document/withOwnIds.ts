import { hashText } from '#basics';

/**
 * A document that the studio wrote, with ids that no other one has: a page that shows several finds but the first of those that are alike.
 * The same document always gets the same ones.
 */
export function withOwnIds(svg: string): string {
  // Names hardly begin with a digit behind "of".
  const mark = hashText(svg).replace(/^\D/, '0');
  return svg.replace(idInTag, `$&-of-${mark}`);
}

/** Where an id is given, linked or named. In texts, "<" comes before the next ">". */
const idInTag = /(?: id="|href="#|url\(#)[^"()]+(?=[^<>]*>)/g;

/**
 * What the id was before it was told apart from those of other drawings, as people should read it. Marks in older files may begin with a letter, but numbers
 * stand at the end of a name.
 */
export function plainId(id: string): string {
  return id.replace(/(?:-of-(?:picture\d+|(?=\d|[a-z]+\d+[a-z])[a-z\d]{9,14}))+$/, '');
}
