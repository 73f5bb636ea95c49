/** Stands in for React's scheduler: a phone that is busy draws nothing before it is told to, and then everything. */

import { trueTime } from './clock';

type Work = (late: boolean) => unknown;
type Task = { work: Work | null };
let waiting: Task[] = [];

/** True: something was drawn. */
export function draw(): boolean {
  const drawn = waiting.length > 0;
  for (let task = waiting.shift(); task; task = waiting.shift()) {
    const rest = task.work?.(false);
    if (typeof rest === 'function') waiting.unshift({ work: rest as Work });
  }
  return drawn;
}
/** An app that has ended draws nothing more. */
export const undraw = () => void (waiting = []);

export const unstable_scheduleCallback = (_priority: number, work: Work) => {
  const task: Task = { work };
  waiting.push(task);
  return task;
};
export const unstable_cancelCallback = (task: Task) => void (task.work = null);
export const unstable_shouldYield = () => false;
export const unstable_requestPaint = () => {};
export const unstable_now = trueTime;
export const unstable_getCurrentPriorityLevel = () => 3;
export const [
  unstable_ImmediatePriority,
  unstable_UserBlockingPriority,
  unstable_NormalPriority,
  unstable_LowPriority,
  unstable_IdlePriority,
] = [1, 2, 3, 4, 5];
