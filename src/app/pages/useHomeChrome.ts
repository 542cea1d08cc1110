import { createContext, useCallback, useContext, useState } from 'react';
import { hasCapability, hasNativeAccount, hostBridge, type NativeFrame } from '#platform';
import { useNativeChrome } from '#platform/ui';
import { homeChromeState, type PageFrames } from '../studio/pages/homeChromeState';
import { useStudio } from '../studio/useStudio';

/** The controls that a host shell may draw in places that a page keeps free. */
type NativeControl = 'communitySections' | 'communitySearch' | 'account';

type ReportFrame = (control: NativeControl, frame: NativeFrame | null) => void;

/**
 * Lets the host shell draw the bars of the pages, and tells whether it does.
 * `reportFrame` is for the `NativeFrameContext`.
 */
export function useHomeChrome(): { isNative: boolean; reportFrame: ReportFrame } {
  const { pages } = useStudio();
  const [frames, setFrames] = useState<Partial<Record<NativeControl, NativeFrame | null>>>({});
  const reportFrame = useCallback<ReportFrame>(
    (control, frame) => setFrames((known) => ({ ...known, [control]: frame })),
    [],
  );
  const { communitySections = null, communitySearch = null, account = null } = frames;
  const bridge = hostBridge();
  const pageFrames: PageFrames = {
    ...(hasCapability(bridge, 'communityBrowser') && {
      community: { sections: communitySections, search: communitySearch },
    }),
    ...(hasNativeAccount(bridge) && { account: { button: account } }),
  };
  const state = useStudio((studio) => homeChromeState(studio, pageFrames));
  const isNative = useNativeChrome(true, state, pages.runChromeAction, pages.importFromChrome, pages.setSearchText);
  return { isNative, reportFrame };
}

export const NativeFrameContext = createContext<ReportFrame>(() => {});

/** What a page gives to the anchor of such a place. */
export function useFrameReport(control: NativeControl): (frame: NativeFrame | null) => void {
  const report = useContext(NativeFrameContext);
  return useCallback((frame) => report(control, frame), [report, control]);
}
