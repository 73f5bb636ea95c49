import { useApolloClient } from '@apollo/client/react';
import { useState } from 'react';

import { formatIfHasDecimal } from '#/core/format/money';
import { readAmount } from '#/core/format/numbers';
import { typedNumber } from '#/core/format/typedNumber';
import { useAction } from '#/core/hooks/useAction';
import { maybeSaved, tellOfEarlier, useCreate } from '#/core/hooks/useCreate';
import { useLoaded } from '#/core/hooks/useLoaded';
import { rowsThere } from '#/core/lists/rowsThere';
import { answerOf } from '#/core/server/graphAnswer';
import { Button } from '#/core/ui/Button';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { Field } from '#/core/ui/form/Field';
import { Picker } from '#/core/ui/form/Picker';

import { Choice } from './Choice';
import { cmbJadwalShift, getShift, postBukaShift } from './documents';
import { MoneyField } from './fields';
import { openedShifts } from './opened';
import { tellLost, unclear } from './sent';
import { ShiftPage, till, toDashboard, toTill } from './ShiftPage';
import type { ShiftProps } from './ShiftScreen';

/** The schedule that a cashier works in, and the cash that is in the drawer. */
export const OpenShift = ({ navigation, route, cashier, title }: ShiftProps & { title: string }) => {
  const { appid: a, reg, uid, username, nama_lengkap } = cashier;
  const client = useApolloClient();
  const { warn, alerts } = useAlerts();
  const [paramjadsid, setSchedule] = useState('');
  const [saldoAwal, setSaldoAwal] = useState('');
  const [resets, setResets] = useState(0);
  const loadSchedules = async () => {
    // the server ignores the time
    const asked = { query: cmbJadwalShift, variables: { input: { a, time: '10:09:00', reg } } };
    return (await rowsThere(client, asked, (answer) => answer.cmbJadwalShift)).map((schedule) => schedule?.jadsnama ?? '');
  };
  // nobody sells without one: they are asked for until an answer comes
  const schedules = useLoaded('always', loadSchedules, 10_000);
  const loading = !schedules;
  const jadsid = paramjadsid || schedules?.[0] || '';

  const create = useCreate();
  const [submitbukashift, btnsubmitbuka] = useAction(async () => {
    const opening = { jadsid, shfawal: typedNumber.grouped.read(saldoAwal), namalengkap: username };
    const who = { a, id: Number(uid), reg };
    const input = { ...who, data: opening, username };
    const answer = await create({
      entry: opening,
      look: async () => {
        const asked = { query: getShift, variables: { input: who } };
        return (await rowsThere(client, asked, ({ getShift: shifts }) => shifts))[0];
      },
      make: () => answerOf(client.mutate({ mutation: postBukaShift, variables: { input }, fetchPolicy: 'no-cache' }), 'postBukaShift'),
      correct: ({ shfawal }) => tellOfEarlier(`Saldo Awal ${formatIfHasDecimal(readAmount(shfawal))}`),
    });
    if (answer.kind === 'failed') return tellLost(answer.error, ` ${maybeSaved}`);
    if (answer.kind === 'refused') return warn(answer.message || unclear, { after: () => toDashboard(navigation) });
    openedShifts.set(openedShifts.get() + 1);
    if (route.params?.routemenu === till) toTill(navigation);
    else toDashboard(navigation);
  });
  const reset = () => {
    setSchedule('');
    setSaldoAwal('');
    setResets(resets + 1);
  };

  return (
    <ShiftPage navigation={navigation} title={title} busy={btnsubmitbuka}>
      {() => (
        <>
          <Choice
            key={resets}
            label="Pilih Shift"
            aria-label={`Pilih Shift: ${jadsid}`}
            loading={loading}
            ready={jadsid !== ''}
            selectedValue={jadsid}
            onValueChange={(name) => setSchedule(String(name))}
          >
            {schedules?.map((name, at) => (
              <Picker.Item key={at} label={name} value={name} />
            ))}
          </Choice>
          <MoneyField title="Saldo Awal" value={saldoAwal} onChangeText={setSaldoAwal} />
          <Field title="User Aktif" readOnly value={`${username}(${nama_lengkap})`} />
          <Button kind="go" text="Simpan" busy={loading} onPress={() => void submitbukashift()} />
          <Button kind="danger" text="Reset" onPress={btnsubmitbuka ? undefined : reset} />
          {alerts}
        </>
      )}
    </ShiftPage>
  );
};
