import { useEffect, useState } from 'react';
import { isModalOpen } from '#platform';

/** Whether the user can't see the page: another window shows, or a dialog lies above. */
export function useIsCovered(): boolean {
  const [isCovered, setCovered] = useState(false);
  useEffect(() => {
    const update = () => setCovered(document.hidden || isModalOpen());
    update();
    const page = new MutationObserver(update);
    page.observe(document.body, { childList: true, subtree: true });
    document.addEventListener('visibilitychange', update);
    return () => {
      page.disconnect();
      document.removeEventListener('visibilitychange', update);
    };
  }, []);
  return isCovered;
}
