/** Whether a link is "#" and the id of an element, and nothing else. */
export function isLocalReference(link: string): boolean {
  return localLink.test(link);
}

/** The ids that `url(#…)` names in a value or a style sheet. */
export function referencesInCss(css: string): string[] {
  return Array.from(css.matchAll(localUrl), ([, , id]) => id);
}

/** What the text holds beside its `url(#…)`. */
export function withoutReferences(css: string): string {
  return css.replace(localUrl, '');
}

/** The text with other ids in its `url(#…)`. */
export function renameReferences(css: string, rename: (id: string) => string): string {
  return css.replace(localUrl, (_, __, id: string) => `url(#${rename(id)})`);
}

const id = String.raw`[^\s\p{Cc}#"'<>()[\]\\]+`;
const localLink = new RegExp(`^#${id}$`, 'u');

/** Only the white space of CSS may stand round an id: after any other, "#" begins no fragment but belongs to a file's name. */
const space = String.raw`[ \t\n\r\f]*`;
const localUrl = new RegExp(String.raw`url\(${space}(["']?)#(${id})\1${space}\)`, 'giu');
