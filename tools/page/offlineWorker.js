/**
 * @typedef {Event & { request: Request, waitUntil(work: Promise<unknown>): void, respondWith(answer: Promise<Response>): void }} WorkerEvent
 */

/**
 * The build writes this above. Each version keeps its own files, and begins its work when no page of the one before is open.
 * @type {{ version: string, files: string[], missing: string }}
 */
const { version, files, missing } = Reflect.get(globalThis, 'page');

const isNamedByContent = (/** @type {string} */ path) => path.startsWith('/assets/');

addEventListener('install', (event) => /** @type {WorkerEvent} */ (event).waitUntil(keepPage()));
addEventListener('activate', (event) => /** @type {WorkerEvent} */ (event).waitUntil(forgetOthers()));
addEventListener('fetch', (event) => {
  const fetched = /** @type {WorkerEvent} */ (event);
  const { request } = fetched;
  const { origin, pathname } = new URL(request.url);
  if (request.method !== 'GET' || origin !== location.origin) return;
  if (isNamedByContent(pathname)) fetched.respondWith(keptFile(request));
  else if (files.includes(pathname) || pathname.startsWith('/design-assets/'))
    fetched.respondWith(newestFile(request, pathname));
});

/** One after another: the page that is just opening goes first. */
async function keepPage() {
  const cache = await caches.open(version);
  // Older browsers have no page without what they lack.
  const isOlder = !('any' in AbortSignal && 'Segmenter' in Intl);
  for (const path of isOlder ? [...files, missing] : files) {
    const kept = isNamedByContent(path) && (await caches.match(path, anyEncoding));
    const file = kept || (await fetch(path));
    if (!file.ok) throw new Error(`${path}: ${file.status}`);
    await cache.put(path, file);
  }
  await cache.put(everything, new Response());
}

async function forgetOthers() {
  for (const name of await caches.keys()) {
    if (name === version) continue;
    await keepFonts(await caches.open(name));
    await caches.delete(name);
  }
  // On the first visit the page was there before its worker, and opens rooms and exports without its server from now on, too.
  await Reflect.get(globalThis, 'clients').claim();
}

/** They were loaded as texts needed them, and without a network nobody would get them again. */
async function keepFonts(/** @type {Cache} */ before) {
  const cache = await caches.open(version);
  for (const request of await before.keys()) {
    if (!new URL(request.url).pathname.startsWith('/design-assets/')) continue;
    const file = !(await cache.match(request, anyEncoding)) && (await before.match(request, anyEncoding));
    // Where the device has no room for them, the new version begins all the same.
    if (file) await cache.put(request, file).catch(() => {});
  }
}

/** @param {Request} request */
async function keptFile(request) {
  return (await caches.match(request, anyEncoding)) ?? keep(request, await fetch(request));
}

/** The server's own file, and without the server the newest that is kept: while it is away, a proxy may answer with a page of its own. */
async function newestFile(/** @type {Request} */ request, /** @type {string} */ path) {
  const file = await fetch(request).catch(() => Response.error());
  // The page itself belongs to the other files of its version.
  if (file.type !== 'error' && file.status < 500) return files.includes(path) ? file : keep(request, file);
  return (await fileOfNewestPage(path)) ?? (await caches.match(path, anyEncoding)) ?? file;
}

/** Reloads bring newer pages while this worker stays, and what they have stored an older page may not understand. */
async function fileOfNewestPage(/** @type {string} */ path) {
  for (const name of (await caches.keys()).reverse()) {
    const cache = await caches.open(name);
    if (await cache.match(everything)) return cache.match(path, anyEncoding);
  }
}

/** The page gets the file at once, also where the device has no room for it. */
function keep(/** @type {Request} */ request, /** @type {Response} */ file) {
  const copy = file.clone();
  if (file.status === 200)
    caches
      .open(version)
      .then((cache) => cache.put(request, copy))
      .catch(() => {});
  return file;
}

/** Stands in the cache of a version once all its files are there. */
const everything = '/everything-is-kept';

/** Servers mark which compression they chose, and caches would take that for another file. */
const anyEncoding = { ignoreVary: true };
