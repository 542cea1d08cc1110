/** Whether the server has a newer page. This one's own script is named after its content, so another build doesn't have it. */
export async function isOutdated(): Promise<boolean | undefined> {
  const script = document.querySelector<HTMLScriptElement>('script[type="module"][src]');
  if (!script) return false;
  try {
    const answer = await fetch(script.src, { method: 'HEAD', cache: 'no-store' });
    if (answer.status !== 404) return false;
    // While a server is away, a proxy may know no address at all. The page that would open then is the one that is kept, which is no newer.
    const page = await fetch('/', { cache: 'no-store' });
    return page.ok ? !(await page.text()).includes(new URL(script.src).pathname) : undefined;
  } catch {
    return undefined; // no network is no update
  }
}
