import type { ApolloClient } from '@apollo/client';
import { parse } from 'graphql';

import { snackWarning } from '#/core/ui/toast';

/** How each kind of operation is sent. */
export const modeGraphql = { query: 'query', mutation: 'mutate' } as const;

/** What is asked of an account block. */
export const resDataId = '{ message status count data }';
/** @unused */
export const resDataMasMenu = '{ message status count data { mnnama mn_url } }';

type AccountBlock<Row = unknown> = { message?: string; status: number; count: number; data: Row[]; menu?: string };

/** @unused */
export const DefaultValueDataAkun: AccountBlock = { count: 0, data: [], status: 0 };

/** Runs one operation that is known by its name and takes one text. Never fails: what went wrong stands in the answer. @unused */
export async function DshbrdAkunGraphql<Row = unknown>(
  mode: string = 'query',
  name = 'qDashboardAkunPasien',
  variables: { input: string } = { input: '' },
  logResult = false,
  selection = resDataId,
  { client }: { client: ApolloClient },
): Promise<AccountBlock<Row>> {
  const failed = (message: string) => ({ message, status: 0, count: 0, data: [] });
  if (!(mode in modeGraphql)) {
    snackWarning('Invalid mode!');
    return failed('Invalid mode!');
  }
  const document = parse(`${mode} ($input: String) { ${name}(input: $input) ${selection} }`);
  try {
    const { data } = await (mode === 'query'
      ? client.query({ query: document, variables })
      : client.mutate({ mutation: document, variables }));
    const block = (data as Record<string, AccountBlock<Row>>)[name];
    if (logResult) console.log(name, mode, block?.data);
    if (!block) throw new Error('no answer');
    return { ...block, menu: name };
  } catch (error) {
    console.log(name, mode, (error as Error).message);
    return { ...failed('[C0] Gagal mengambil data!'), menu: name };
  }
}
