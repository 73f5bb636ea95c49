import { useState } from 'react';

import { type Branch, branchesFor } from '#/core/report/branches';
import { PickCard } from '#/core/report/PickCard';
import { useSession } from '#/core/session/useSession';

const nothing = () => {};

type Props = {
  data: Branch[];
  /** The tenant id of the branch in use. */
  activID?: string;
  /** The menu address of the report that asks. */
  url?: string;
  /** The kind of outlet the report is meant for. */
  mn_app_jenis?: number | string;
  onPress?: (branch: Branch) => void;
  onClose?: () => void;
};

/** The content of a ModalWrapper in which a report's branch is chosen. */
export const BranchPicker = ({ data, activID, url, mn_app_jenis, onPress = nothing, onClose = nothing }: Props) => {
  const [branches] = useState(data);
  const { menumini = '' } = useSession('menumini') ?? {};
  return (
    <PickCard
      title="Pilih Cabang"
      entries={branchesFor(branches, { url, mn_app_jenis, menumini })}
      idOf={({ appidcabang }) => appidcabang}
      nameOf={({ nama }) => nama}
      active={activID}
      {...{ onPress, onClose }}
    />
  );
};
