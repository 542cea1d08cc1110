import type { Route } from './answers/Route';
import type { studioRoutes } from './studioRoutes';

/**
 * What each request brings and what is answered, by its line. The page asks by it, so the two can't disagree.
 * It's all that the page knows of the server, and there's nothing of it in the built page.
 */
export type Requests = { [Each in Terms as Each['line']]: Each };

type Line = Extract<ReturnType<typeof studioRoutes>['routes'][number], Route>;

type Terms = NonNullable<Line['terms']>;
