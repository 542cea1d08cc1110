/** The elements that artwork may consist of: none that link, run, move by themselves or hold foreign markup. */
export const preservedSvgElements = namesIn(`
  svg g switch defs symbol use path rect circle ellipse line polygon polyline linearGradient radialGradient stop
  pattern marker clipPath mask filter feBlend feColorMatrix feComponentTransfer feComposite feConvolveMatrix
  feDiffuseLighting feDisplacementMap feDistantLight feDropShadow feFlood feFuncA feFuncB feFuncG feFuncR
  feGaussianBlur feImage feMerge feMergeNode feMorphology feOffset fePointLight feSpecularLighting feSpotLight
  feTile feTurbulence text tspan textPath image title desc style
`);

/** The attributes that they may have; some values are refused all the same. */
export const preservedSvgAttributes = namesIn(`
  systemLanguage refX refY orient markerWidth markerHeight markerUnits id class style transform transform-origin
  transform-box x y x1 y1 x2 y2 cx cy r rx ry width height d points viewBox preserveAspectRatio version xmlns
  xmlns:xlink href xlink:href fill fill-opacity fill-rule stroke stroke-width stroke-opacity stroke-linecap
  stroke-linejoin stroke-miterlimit stroke-dasharray stroke-dashoffset opacity color display visibility overflow
  clip-path clip-rule clipPathUnits mask maskUnits maskContentUnits mask-type filter filterUnits primitiveUnits
  gradientUnits gradientTransform spreadMethod offset stop-color stop-opacity fx fy fr patternUnits
  patternContentUnits patternTransform marker-start marker-mid marker-end vector-effect paint-order font-family
  font-size font-style font-weight font-stretch font-variant text-anchor dominant-baseline alignment-baseline
  baseline-shift letter-spacing word-spacing text-decoration writing-mode direction unicode-bidi dx dy rotate
  textLength lengthAdjust startOffset method spacing xml:space lang xml:lang color-interpolation
  color-interpolation-filters color-rendering shape-rendering text-rendering image-rendering in in2 result mode
  type values operator k1 k2 k3 k4 order kernelMatrix divisor bias targetX targetY edgeMode kernelUnitLength
  preserveAlpha surfaceScale diffuseConstant specularConstant specularExponent limitingConeAngle scale
  xChannelSelector yChannelSelector azimuth elevation z pointsAtX pointsAtY pointsAtZ stdDeviation radius
  flood-color flood-opacity lighting-color tableValues slope intercept amplitude exponent baseFrequency numOctaves
  seed stitchTiles
`);

/** The properties that style attributes and style sheets may set, beside custom ones. */
export const preservedCssProperties = namesIn(`
  x y width height cx cy r rx ry d fill fill-opacity fill-rule stroke stroke-width stroke-opacity stroke-linecap
  stroke-linejoin stroke-miterlimit stroke-dasharray stroke-dashoffset opacity color display visibility overflow
  clip-path clip-rule mask mask-type filter vector-effect paint-order font-family font-size font-style font-weight
  font-stretch font-variant text-anchor dominant-baseline alignment-baseline baseline-shift letter-spacing
  word-spacing text-decoration writing-mode direction unicode-bidi stop-color stop-opacity flood-color
  flood-opacity lighting-color color-interpolation color-interpolation-filters color-rendering shape-rendering
  text-rendering image-rendering transform transform-origin transform-box mix-blend-mode isolation
`);

/**
 * Turns a list written over several lines into a set that is asked with `has`. The constants above
 * call it while the module loads, which works because a function declaration is hoisted; an arrow
 * function in a `const` down here would throw. Names keep their case, so `linearGradient` is found
 * but `lineargradient` isn't. A name added to one list doesn't reach the others: `marker-start` is
 * an attribute here but no property, and `inlineStyleSheets` lets it through by a pattern of its
 * own. A new attribute also has its values checked for nesting and for `light-dark(` when a
 * document is read.
 */
function namesIn(list: string): ReadonlySet<string> {
  // The lists begin and end with a line break, so without `trim` the split would leave an empty
  // string at both ends and `has('')` would be true. A line break and the indentation after it
  // count as one separator: "\n  svg g\n  switch\n" gives `svg`, `g` and `switch`. A name written
  // twice is kept once. Only the type makes the set readonly.
  return new Set(list.trim().split(/\s+/));
}
