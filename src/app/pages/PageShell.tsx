/*
 * Takes the current page from the studio state and frames it with a header and a bar, unless the
 * host draws these. A page with a table entry is loaded on demand, with its heading shown
 * meanwhile; one without an entry is the home page, which is imported directly. A failed load is
 * thrown during rendering and caught by the boundary around the page, so header and bar stay
 * usable.
 */
import { translate } from '#platform';
import { ErrorBoundary, PageTitle, useDocumentTitle } from '#platform/ui';
import { useStudio } from '../studio/useStudio';
import { HomePage } from './home/HomePage';
import { Loaded } from './Loaded';
import { Loading } from './Loading';
import { PageBar } from './PageBar';
import { PageBody } from './PageBody';
import { PageFailure } from './PageFailure';
import { PageHeader } from './PageHeader';
import { PageHeading } from './PageHeading';
import styles from './PageShell.module.css';
import { pageEntry } from './pageTable';
import { NativeFrameContext, useHomeChrome } from './useHomeChrome';

/** The page of the moment between its header and the bar. A host shell that draws both itself leaves only the page. */
export function PageShell() {
  const page = useStudio((state) => state.page);
  const { isNative, reportFrame } = useHomeChrome();
  const entry = pageEntry(page);
  // Undefined on the home page, where the unseen title falls back to the app's name.
  const title = entry && translate(entry.title);
  useDocumentTitle(title);
  // The boundary's key gives each page a fresh boundary and a fresh `Loaded`, which would
  // otherwise keep its first loader. The unseen title is its sibling, so its key has a prefix to
  // stay distinct.
  return (
    <NativeFrameContext value={reportFrame}>
      <div className={styles.shell}>
        {!isNative && <PageHeader page={page} />}
        {isNative && !entry?.isInCommunity && (
          <PageTitle key={`title ${page}`} className="unseen">
            {title ?? 'Frestovane'}
          </PageTitle>
        )}
        <ErrorBoundary key={page} fallback={(retry) => <PageFailure onRetry={retry} />}>
          {entry ? (
            <Loaded load={entry.load} meanwhile={<ComingPage title={translate(entry.heading ?? entry.title)} />}>
              {(Screen) => <Screen />}
            </Loaded>
          ) : (
            <HomePage />
          )}
        </ErrorBoundary>
        {!isNative && <PageBar page={page} />}
      </div>
    </NativeFrameContext>
  );
}

/** Says at once where one is. */
function ComingPage({ title }: { title: string }) {
  return (
    <PageBody aria-busy="true">
      <PageHeading>{title}</PageHeading>
      <Loading />
    </PageBody>
  );
}
