/**
 * @typedef {Event & { request: Request, waitUntil(work: Promise<unknown>): void, respondWith(answer: Promise<Response>): void }} WorkerEvent
 */

/**
 * The build writes this above. Each version keeps its own files, and begins its work when no page of the one before is open. `sums` tell them
 * from what a network puts in their place; the page itself, to which a proxy may add lines, names its `script`.
 * @type {{ version: string, files: string[], sums: Record<string, string>, script: string, missing: string }}
 */
const { version, files, sums, script, missing } = Reflect.get(globalThis, 'page');

const isNamedByContent = (/** @type {string} */ path) => path.startsWith('/assets/');

addEventListener('install', (event) => /** @type {WorkerEvent} */ (event).waitUntil(keepPage()));
addEventListener('activate', (event) => /** @type {WorkerEvent} */ (event).waitUntil(forgetOthers()));
addEventListener('fetch', (event) => {
  const fetched = /** @type {WorkerEvent} */ (event);
  const { request } = fetched;
  const { origin, pathname } = new URL(request.url);
  if (request.method !== 'GET' || origin !== location.origin) return;
  if (isNamedByContent(pathname)) fetched.respondWith(keptFile(request, pathname));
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
    const file = kept && (await isOwn(path, kept)) ? kept : await loadFile(path, path);
    if (file.type === 'error') throw new Error(`The network has something else in the place of ${path}`);
    await cache.put(path, file);
  }
  await cache.put(everything, new Response());
}

/** This version's own file, or an error. The browser may have kept what a network once had in its place. */
async function loadFile(/** @type {RequestInfo} */ request, /** @type {string} */ path) {
  for (const cache of /** @type {const} */ (['default', 'reload'])) {
    const file = await fetch(request, { cache });
    if (await isOwn(path, file)) return file;
  }
  return Response.error();
}

async function isOwn(/** @type {string} */ path, /** @type {Response} */ file) {
  if (!file.ok) return false;
  if (path === '/') return (await file.clone().text()).includes(script);
  const sum = await crypto.subtle.digest('SHA-256', await file.clone().arrayBuffer());
  return btoa(String.fromCharCode(...new Uint8Array(sum))) === sums[path];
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
    if (file && !isPage(file)) await cache.put(request, file).catch(() => {});
  }
}

async function keptFile(/** @type {Request} */ request, /** @type {string} */ path) {
  const kept = await caches.match(request, anyEncoding);
  if (kept) return kept;
  const file = path in sums && (await loadFile(request, path));
  if (file && file.type !== 'error') return keep(request, file);
  // A newer page has files that only its own worker knows, and where a proxy changes scripts, people work with those.
  return fetch(request);
}

/** The server's own file, and without the server the newest that is kept: while it is away, others may answer in its place. */
async function newestFile(/** @type {Request} */ request, /** @type {string} */ path) {
  const file = await fetch(request).catch(() => Response.error());
  // The page itself belongs to the other files of its version.
  if (await mayBeServers(path, file)) return files.includes(path) ? file : keep(request, file);
  return (await fileOfNewestPage(path)) ?? (await caches.match(path, anyEncoding)) ?? file;
}

/** The server may have a newer file than this worker knows. */
async function mayBeServers(/** @type {string} */ path, /** @type {Response} */ file) {
  if (path !== '/') return file.ok && !isPage(file);
  if (file.ok || file.type === 'opaqueredirect') return true;
  // Gateways let people sign in on such a page, or prove that they are people.
  return [401, 403].includes(file.status) && /<(form|script)\b/i.test(await file.clone().text());
}

const isPage = (/** @type {Response} */ file) => /^text\/html/i.test(file.headers.get('Content-Type') ?? '');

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
