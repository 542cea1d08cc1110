import '#app/ui';
import { beforeEach } from 'vitest';
import { cleanup } from 'vitest-browser-react';

// What the last test showed leaves softly, and would be found by the next one.
beforeEach(async () => {
  await cleanup();
  for (const leaving of document.querySelectorAll('body > [inert][aria-hidden]')) leaving.remove();
});
