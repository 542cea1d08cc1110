/**
 * A controller with its duties, which reach one another through it. Each is made when it's first needed, so a duty may take hold of
 * others while it is being made. Only two that need each other for that can't be made, and say so.
 */
export function withDuties<Controller extends object, Duty extends keyof NoInfer<Controller> & string>(
  core: Omit<Controller, Duty>,
  makers: { readonly [Name in Duty]: (controller: Controller) => Controller[Name] },
): Controller {
  // Whole as soon as the getters below stand.
  const controller = core as Controller;
  const place = (name: Duty, property: PropertyDescriptor) =>
    Object.defineProperty(controller, name, { configurable: true, enumerable: true, ...property });
  const duties = Object.keys(makers) as Duty[];
  for (const name of duties)
    place(name, {
      get() {
        place(name, {
          get() {
            throw new Error(`"${name}" is needed while it is being made.`);
          },
        });
        const duty = makers[name](controller);
        place(name, { value: duty, writable: true });
        return duty;
      },
    });
  for (const name of duties) void controller[name];
  return controller;
}
