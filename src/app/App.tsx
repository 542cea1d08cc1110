/*
 * Draws the studio around one Studio object, which App shares through StudioProvider so that
 * Screen and Notice read it with useStudio instead of taking props. App also starts the studio
 * once it is mounted.
 */
import { useEffect } from 'react';
import { translate } from '#platform';
import { NoticeLine, usePreferences } from '#platform/ui';
import { AppDialogs } from './pages/AppDialogs';
import { DropToOpen } from './pages/DropToOpen';
import { ComingWork } from './pages/editor/ComingWork';
import { OpenProject } from './pages/editor/OpenProject';
import { FileChoosers } from './pages/FileChoosers';
import { PageShell } from './pages/PageShell';
import type { Studio } from './studio/Studio';
import { StudioProvider, useStudio } from './studio/useStudio';

/** The studio as people see it: the open project or else the pages, and above either the dialogs and the notice line. */
export function App({ studio }: { studio: Studio }) {
  // Another language draws everything anew.
  usePreferences();
  // What start returns is the effect's cleanup: React runs it before another studio starts and
  // when App goes.
  useEffect(() => studio.start(), [studio]);
  return (
    <StudioProvider value={studio}>
      <FileChoosers />
      <DropToOpen />
      <Screen />
      <AppDialogs />
      <Notice />
    </StudioProvider>
  );
}

function Screen() {
  const work = useStudio((state) => state.openWork);
  const isReopening = useStudio((state) => state.isReopening);
  // Open work wins over isReopening, so ComingWork shows above the pages only until there is work.
  if (work) return <OpenProject work={work} />;
  return (
    <>
      {isReopening && <ComingWork />}
      <PageShell />
    </>
  );
}

function Notice() {
  const { pages } = useStudio();
  const { notice, noticeNumber } = useStudio((state) => state);
  return <NoticeLine text={notice && translate(notice)} number={noticeNumber} onClose={pages.hideNotice} />;
}
