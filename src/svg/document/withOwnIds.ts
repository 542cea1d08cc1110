import { hashText } from '#basics';

/**
 * A document that the studio wrote, with ids that no other one has: a page that shows several finds but the first of those that are alike.
 * The same document always gets the same ones.
 */
export function withOwnIds(svg: string): string {
  // A digit tells it from the words of a name.
  const mark = hashText(svg).replace(/^\D(?=\D*$)/, '0');
  return svg.replace(idInTag, `$&-of-${mark}`);
}

/** Where an id is given, linked or named. In texts, "<" comes before the next ">". */
const idInTag = /(?: id="|href="#|url\(#)[^"()]+(?=[^<>]*>)/g;

/** What the id was before it was told apart from those of other drawings, as people should read it. */
export function plainId(id: string): string {
  return id.replace(/(?:-of-(?:picture\d+|(?=[a-z]*\d)[a-z\d]{9,14}))+$/, '');
}
