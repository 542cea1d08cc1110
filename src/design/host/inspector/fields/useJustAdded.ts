import { useEffect, useState } from 'react';

/** The id of what was just added, until its name has the focus. */
export function useJustAdded() {
  const [id, setId] = useState<string>();
  useEffect(() => {
    if (id) setId(undefined);
  }, [id]);
  return [id, setId] as const;
}
