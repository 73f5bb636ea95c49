/** What the phone has beside the editions of JavaScript that tsconfig.json names, and React Native's types don't know. */

interface Array<T> {
  findLast<S extends T>(is: (value: T, index: number, array: T[]) => value is S): S | undefined;
  findLast(is: (value: T, index: number, array: T[]) => unknown): T | undefined;
  findLastIndex(is: (value: T, index: number, array: T[]) => unknown): number;
  toReversed(): T[];
}

declare namespace AbortSignal {
  function any(signals: AbortSignal[]): AbortSignal;
  function timeout(milliseconds: number): AbortSignal;
}

declare const performance: { now(): number };
declare var requestIdleCallback: ((run: () => void) => number) | undefined;
declare function atob(base64: string): string;
declare function btoa(bytes: string): string;
