export const classUtils = {
  /** Copies all enumerable properties, inherited ones included. */
  extend<Target extends object, Source extends object>(target: Target, source: Source): Target & Source {
    for (const name in source) Reflect.set(target, name, source[name]);
    return target as Target & Source;
  },

  /** A property as the object's class defines it, whatever the object itself holds. */
  getInstanceProperty: (instance: object, name: string): unknown => Object.getPrototypeOf(instance)?.[name],

  getClassname: (instance: object): unknown => classUtils.getInstanceProperty(instance, 'className'),
};
