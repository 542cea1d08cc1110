import { hasNativeChrome, hostBridge } from '#platform';
import { PageHead } from '#platform/ui';

/** A page's title, at the same place on each page. A host shell shows it in its own bar. */
export function PageHeading({ children }: { children: string }) {
  return hasNativeChrome(hostBridge()) ? null : <PageHead isFirst title={children} />;
}
