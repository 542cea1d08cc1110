// biome-ignore lint/style/noRestrictedImports: this is its one place
import { memo, type ReactNode } from 'react';
import { usePreferences } from '../preferences/usePreferences';

/**
 * A component that is drawn again only when its properties change, or the language in which it shows texts.
 * It takes the place of React's `memo`, which the linter refuses elsewhere.
 */
export function remembered<Properties extends object>(component: (properties: Properties) => ReactNode) {
  // biome-ignore lint/correctness/noComponentHookFactories: it's called once for each component, when its module loads
  return memo(function Remembered(properties: Properties) {
    usePreferences();
    return component(properties);
  });
}
