import { useEffect, useState } from 'react';
import { listen } from '#platform';

/** What a library of this device holds, now and after each change, also of another window. */
export function useLibrary<Library>(
  read: () => Library,
  changed: 'frestovane-editor-plugins-changed' | 'brindlarc-plugins-changed',
): Library {
  const [library, setLibrary] = useState(read);
  useEffect(() => {
    const readAgain = () => setLibrary(read);
    return listen(window, { [changed]: readAgain, storage: readAgain });
  }, [read, changed]);
  return library;
}
