import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { App } from '#app/ui';

const root = document.getElementById('root');
if (!root) throw new Error('The page has no root element.');
document.documentElement.dataset.colorScheme = matchMedia('(prefers-color-scheme: dark)').matches ? 'dark' : 'light';
createRoot(root).render(
  <StrictMode>
    <App />
  </StrictMode>,
);
