let adding = false;

/** Whether an account is being added beside the one that is signed in. `true` says so, 'logout' ends it; gives how it stands. */
export function STATUS_ADD_ACCOUNT(flag?: boolean | string): boolean {
  if (flag) adding = flag !== 'logout';
  return adding;
}
