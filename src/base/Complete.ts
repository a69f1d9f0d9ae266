/**
 * `T` with every member named, though its value may be undefined. A function that copies an optional record member by
 * member ends with `satisfies Complete<T>`, so that it can't forget one that is added later.
 */
export type Complete<T> = { [K in keyof Required<T>]: T[K] };
