/** In what browsers differ when they measure and break text. */
export interface TextEngineProfile {
  /** How much wider than its box a line may be, in pixels. */
  readonly lineFitEpsilon: number;
  readonly carryCJKAfterClosingQuote: boolean;
  readonly preferPrefixWidthsForBreakableRuns: boolean;
  readonly preferEarlySoftHyphenBreak: boolean;
}

let profile: TextEngineProfile | undefined;

export function textEngineProfile(): TextEngineProfile {
  profile ??= profileOf(typeof navigator === 'undefined' ? undefined : navigator);
  return profile;
}

export function profileOf(browser: Pick<Navigator, 'vendor' | 'userAgent'> | undefined): TextEngineProfile {
  // Node has a navigator without a vendor.
  const { vendor = '', userAgent = '' } = browser ?? {};
  if (
    vendor === 'Apple Computer, Inc.' &&
    /Safari\//.test(userAgent) &&
    !/Chrom(?:e|ium)\/|CriOS\/|FxiOS\/|EdgiOS\//.test(userAgent)
  ) {
    return {
      lineFitEpsilon: 1 / 64,
      carryCJKAfterClosingQuote: false,
      preferPrefixWidthsForBreakableRuns: true,
      preferEarlySoftHyphenBreak: true,
    };
  }
  return {
    lineFitEpsilon: 0.005,
    carryCJKAfterClosingQuote: /Chrom(?:e|ium)\/|CriOS\/|Edg\//.test(userAgent),
    preferPrefixWidthsForBreakableRuns: false,
    preferEarlySoftHyphenBreak: false,
  };
}
