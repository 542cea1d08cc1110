/** A `fetch` with the cookies of one browser, which Node's own never keeps. */
export function fetchWithCookies(): typeof fetch {
  const { fetch } = globalThis;
  const cookies = new Map<string, string>();
  return async (address, request) => {
    const headers = new Headers(request?.headers);
    if (cookies.size) headers.set('Cookie', Array.from(cookies, (pair) => pair.join('=')).join('; '));
    const response = await fetch(address, { ...request, headers });
    for (const cookie of response.headers.getSetCookie()) {
      const [, name, value] = /^([^=]*)=([^;]*)/.exec(cookie) ?? [];
      cookies.set(name, value);
    }
    return response;
  };
}
