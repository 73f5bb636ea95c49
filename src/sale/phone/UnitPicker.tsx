import { DialogCard } from '#/core/ui/dialog/DialogCard';
import { Popup } from '#/core/ui/dialog/Popup';
import type { Dialog } from '#/core/ui/dialog/useDialog';
import { ListRow } from '#/core/ui/ListRow';
import { unitsOf } from '#/sale/cart/unitsOf';
import type { CartLine, ItemUnit } from '#/sale/types';

/** The units that a line's item is sold in; the line's own can't be chosen. */
export const UnitPicker = ({
  dialog,
  onPick,
}: {
  dialog: Dialog<CartLine | undefined>;
  onPick: (line: CartLine, unit: ItemUnit) => void;
}) => {
  const { phase, content: line, close } = dialog;
  const title = 'Pilih Satuan';
  return (
    <Popup phase={phase} label={title} onPressOutside={() => close()} onBack={() => close()}>
      <DialogCard title={title}>
        {line &&
          unitsOf(line).map((unit) => {
            const current = String(unit.sodid) === String(line.sodid);
            return (
              <ListRow
                key={unit.sodid}
                name={unit.sonama || '-'}
                chosen={current}
                disabled={current}
                onPress={() => close(() => onPick(line, unit))}
              />
            );
          })}
      </DialogCard>
    </Popup>
  );
};
