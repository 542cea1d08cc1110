const prefix = 'boundVariables/';

/** The name under which an instance keeps which variable a field follows. */
export function bindingName(field: string): string {
  return prefix + field;
}

/** The field whose variable is kept under this name; nothing where that is a field itself. */
export function boundFieldOf(name: string): string | undefined {
  return name.startsWith(prefix) ? name.slice(prefix.length) : undefined;
}

export function namesBindings(names: Iterable<string>): boolean {
  return [...names].some((name) => name.startsWith(prefix));
}
