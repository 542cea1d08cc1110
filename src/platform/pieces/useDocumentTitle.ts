import { useEffect } from 'react';

/** Names the window's tab after what it shows, for as long as it does; without a name, after the studio. */
export function useDocumentTitle(name = ''): void {
  useEffect(() => {
    const before = document.title;
    document.title = name ? `${name} — Frestovane` : 'Frestovane';
    return () => {
      document.title = before;
    };
  }, [name]);
}
