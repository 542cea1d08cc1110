import { type ApiRequest, fetchApi } from './fetchApi';

/**
 * One request with a JSON body. `Answer` is what the server is known to send: it goes on unchanged and unchecked,
 * so whoever keeps or opens a part of it checks that part.
 */
export function askServer<Answer = unknown>(
  method: 'GET' | 'POST' | 'PUT' | 'DELETE',
  path: string,
  body?: object,
  options?: Pick<ApiRequest, 'signal' | 'cache'>,
): Promise<Answer> {
  return fetchApi(path, { ...options, method, ...(body && { body: JSON.stringify(body) }) }) as Promise<Answer>;
}
