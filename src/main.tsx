import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { initPreferences } from '#app';
import { App } from '#app/ui';

const root = document.getElementById('root');
if (!root) throw new Error('The page has no root element.');
initPreferences();
createRoot(root).render(
  <StrictMode>
    <App />
  </StrictMode>,
);
