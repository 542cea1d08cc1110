import { useCallback, useEffect, useRef } from 'react';

/** Tells whether a late result still matters: the component is there, and the account is the one it was made for. */
export function useIsWanted(isCurrent: () => boolean): () => boolean {
  const isThere = useRef(false);
  useEffect(() => {
    isThere.current = true;
    return () => {
      isThere.current = false;
    };
  }, []);
  return useCallback(() => isThere.current && isCurrent(), [isCurrent]);
}
