import { BranchPicker } from '#/core/report/BranchPicker';
import { PickButton } from '#/core/report/PickButton';
import type { useTenant } from '#/core/report/useTenant';

/** The branch whose report is shown; nothing for a tenant without branches. */
export const BranchButton = ({ menu, branches, active, choose }: ReturnType<typeof useTenant>['branch']) =>
  active?.nama !== undefined && (
    <PickButton
      label="Cabang"
      name={active.nama}
      content={(close) => (
        <BranchPicker
          data={branches}
          activID={active.affid}
          {...menu}
          onClose={close}
          onPress={(branch) => {
            choose(branch);
            close();
          }}
        />
      )}
    />
  );
