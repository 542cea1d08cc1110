import type english from './tables/en';

/** All texts of the design editor in one language. `Plural` lists the forms that it has for counts beside `many`. */
export type TranslationTable<Plural extends 'one' | 'few' = never> = {
  readonly [Namespace in keyof English]: {
    readonly [Key in keyof English[Namespace]]: English[Namespace][Key] extends string ? string : PluralEntry<Plural>;
  };
};

type English = typeof english;

/** A text with `{count}` for each kind of number that a language tells apart. */
type PluralEntry<Plural extends string> = Readonly<Record<Plural | 'many', string>>;
