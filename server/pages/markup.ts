import { escapeMarkup } from '#animation/document';

/** Text that is markup already. */
export class Markup {
  readonly text: string;

  constructor(text: string) {
    this.text = text;
  }
}

/** Markup with values in it. Values are escaped unless they are markup themselves; absent ones and `false` leave nothing. */
export function markup(strings: TemplateStringsArray, ...values: Value[]): Markup {
  return new Markup(String.raw({ raw: strings }, ...values.map(valueText)));
}

type Value = Markup | Markup[] | string | number | false | undefined;

function valueText(value: Value): string {
  if (value === undefined || value === false) return '';
  if (Array.isArray(value)) return value.map(valueText).join('');
  return value instanceof Markup ? value.text : escapeMarkup(value);
}
