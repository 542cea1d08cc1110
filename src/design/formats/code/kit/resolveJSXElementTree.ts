/** An element that is a tag, with everything in it. */
export interface ResolvedElement {
  /** Empty for a fragment. */
  readonly type: string;
  readonly props: Readonly<Record<string, unknown>>;
  readonly children: readonly (ResolvedElement | string)[];
}

function isResolvedElement(value: unknown): value is ResolvedElement {
  return isElementLike(value) && typeof value.type === 'string' && 'children' in value && Array.isArray(value.children);
}

function isElementLike(value: unknown): value is { readonly type: unknown; readonly props: unknown } {
  return typeof value === 'object' && value !== null && 'type' in value && 'props' in value;
}

/** Calls the components of a tree until only tags are left; undefined for what shows nothing. */
export function resolveJSXElementTree(element: unknown, depth = 0): ResolvedElement | undefined {
  if (depth > 100) throw new Error('Component resolution depth exceeded');
  if (isResolvedElement(element)) return element;
  if (!isElementLike(element)) return undefined;
  const { type } = element;
  if (typeof type === 'function') return resolveJSXElementTree(type(element.props), depth + 1);
  if (typeof type !== 'string') return undefined;
  const { children, ...props }: Record<string, unknown> = { ...(element.props as object) };
  const resolved = [children].flat(2).flatMap((child): (ResolvedElement | string)[] => {
    if (typeof child === 'string' || typeof child === 'number') return [String(child)];
    const element = resolveJSXElementTree(child, depth + 1);
    return element ? [element] : [];
  });
  return { type, props, children: flattenFragments(resolved) };
}

/** Puts the children of fragments in their places. */
export function flattenFragments(children: ResolvedElement['children']): ResolvedElement['children'] {
  return children.flatMap((child) => (typeof child === 'object' && child.type === '' ? child.children : [child]));
}
