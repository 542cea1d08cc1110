import type { FallbackKind } from '../fallbacks/fallbackSpec';

/** A font, some more of its letters, or a script that a text is in need of. Two with the same key are the same. */
export interface FontDemand {
  readonly key: string;
  readonly characters: string;
  /** Tried one after another. */
  readonly candidates: readonly FontCandidate[];
}

/** One place where a font may be found. For a script, `family` is its kind. */
export interface FontCandidate {
  readonly id: string;
  readonly family: string;
  readonly style: string;
  readonly source: 'registered' | 'local' | 'cache' | 'remote' | 'fallback';
}

export function faceDemand(family: string, style: string, characters = ''): FontDemand {
  const sources = ['registered', 'local', 'cache', 'remote'] as const;
  return {
    key: `face:${faceName(family, style)}`,
    characters,
    candidates: sources.map((source) => fontCandidate(family, style, source)),
  };
}

/** For a font of which only a part was downloaded. */
export function remoteCoverageDemand(family: string, style: string, characters: readonly string[]): FontDemand {
  const wanted = [...new Set(characters)].sort().join('');
  return {
    key: `remote-coverage:${faceName(family, style)}:${wanted}`,
    characters: wanted,
    candidates: [fontCandidate(family, style, 'remote')],
  };
}

export function coverageDemand(kind: FallbackKind, characters: readonly string[] = []): FontDemand {
  const codes = new Set(characters.map((character) => character.codePointAt(0)?.toString(16)));
  return {
    key: `coverage:${kind}:${[...codes].sort().join()}`,
    characters: characters.join(''),
    candidates: [{ ...fontCandidate(kind, 'Regular', 'fallback'), id: `fallback:${kind}` }],
  };
}

function fontCandidate(family: string, style: string, source: FontCandidate['source']): FontCandidate {
  return { id: `${source}:${family}:${style}`, family, style, source };
}

function faceName(family: string, style: string): string {
  return `${family.trim().toLocaleLowerCase()}:${style.toLocaleLowerCase()}`;
}
