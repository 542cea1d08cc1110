/** What styles ask by `:has()` about the elements in or behind another. Those that have it get an attribute, for which the styles can ask instead. */
export class HasConditions {
  private readonly texts: string[] = [];

  /** The styles with the attributes in the place of `:has()`, each rule as strong as it was. */
  translate(css: string): string {
    return css.replace(/:has\(((?:[^()]|\((?:[^()]|\([^()]*\))*\))*)\)/g, (_, text: string) => {
      if (!this.texts.includes(text)) this.texts.push(text);
      const mark = `[${nameOf(this.texts.indexOf(text))}]`;
      const strength = text.match(/[.[]|:(?!not|is|where)/g)?.length ?? 0;
      return mark.repeat(strength) || `:where(${mark})`;
    });
  }

  /** Brings the attributes up to date. */
  mark(): void {
    for (const [index, text] of this.texts.entries()) {
      const name = nameOf(index);
      const found = new Set(text.split(/,(?![^([]*[)\]])/).flatMap(elementsWith));
      for (const element of document.querySelectorAll(`[${name}]`))
        if (!found.has(element)) element.removeAttribute(name);
      for (const element of found) if (!element.hasAttribute(name)) element.setAttribute(name, '');
    }
  }
}

const nameOf = (index: number) => `data-has-${index}`;

/** All elements that have what this names, such as "> li b". */
function elementsWith(relative: string): Element[] {
  const [, relation, next, rest] = /^\s*([>+~]?)\s*((?:[^\s>+~([]|\([^()]*\)|\[[^\]]*\])+)(.*)$/.exec(relative) ?? [];
  if (!next) return [];
  const wanted = [...document.querySelectorAll(next)];
  if (!rest) return wanted.flatMap((element) => relatives(element, relation));
  const withRest = new Set(elementsWith(rest));
  return wanted.filter((element) => withRest.has(element)).flatMap((element) => relatives(element, relation));
}

/** Those to which the element stands in this relation: its parent, all around it, the one before it or all before it. */
function relatives(element: Element, relation: string | undefined): Element[] {
  const isBeside = relation === '+' || relation === '~';
  const found: Element[] = [];
  let next: Element | null = element;
  do {
    next = isBeside ? next.previousElementSibling : next.parentElement;
    if (next) found.push(next);
  } while (next && relation !== '>' && relation !== '+');
  return found;
}
