/** What the phone has beside the editions of JavaScript that tsconfig.json names, and React Native's types don't know. */

interface Array<T> {
  findLast<S extends T>(is: (value: T, index: number, array: T[]) => value is S): S | undefined;
  findLast(is: (value: T, index: number, array: T[]) => unknown): T | undefined;
  findLastIndex(is: (value: T, index: number, array: T[]) => unknown): number;
  toReversed(): T[];
  toSpliced(start: number, deleteCount?: number, ...items: T[]): T[];
  with(index: number, value: T): T[];
}

interface String {
  matchAll(pattern: RegExp): IterableIterator<RegExpExecArray>;
}

declare namespace AbortSignal {
  function any(signals: AbortSignal[]): AbortSignal;
  function timeout(milliseconds: number): AbortSignal;
}

/** Packages let it have any property; the phone has only this one. */
declare var process: { env: { NODE_ENV: string } };

declare const performance: { now(): number };
declare var requestIdleCallback: ((run: () => void) => number) | undefined;
declare function queueMicrotask(run: () => void): void;
declare function structuredClone<T>(value: T): T;
declare function atob(base64: string): string;
declare function btoa(bytes: string): string;
