import { useCallback, useEffect, useState } from 'react';
import { RefreshControl, ScrollView, StyleSheet, Text, View } from 'react-native';

import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { inSession } from '#/core/store/inSession';
import { Button } from '#/core/ui/Button';
import { Popup } from '#/core/ui/dialog/Popup';
import { useShownDialog } from '#/core/ui/dialog/useDialog';
import { font, look } from '#/core/ui/look';
import { Loading } from '#/core/ui/Progress';
import { promotionInfo } from '#/sale/promotionInfo';
import { loadMembership } from '#/sale/settings';
import { setStgPaketInfo } from '#/sale/state';

type Props = { isVisible: boolean; onClosePress?: () => void };

/** The tenant's member promotions, for the cashier to explain. */
export const MemberPromoInfoModal = ({ isVisible, onClosePress }: Props) => {
  const { phase } = useShownDialog(isVisible, 200);
  return (
    <Popup phase={phase} label="Info Promo Member" fadeIn={200} fadeOut={200} onPressOutside={onClosePress} onBack={onClosePress}>
      <View style={styles.card}>
        <Button kind="quiet" text="TUTUP" style={styles.close} onPress={onClosePress} />
        <Info />
      </View>
    </Popup>
  );
};

/** Asks each time the window opens. */
const Info = () => {
  const dispatch = useAppDispatch();
  const settings = useAppSelector((state) => state.transaksipenjualanReducer.stgpaketinfo);
  const [state, setState] = useState<'loading' | 'failed' | 'shown'>('loading');
  const load = useCallback(
    () =>
      dispatch(inSession(loadMembership, setStgPaketInfo)).then(
        () => setState('shown'),
        () => setState('failed'),
      ),
    [dispatch],
  );
  useEffect(() => void load(), [load]);
  if (state === 'loading') return <Loading alignItems="center" style={styles.wait} />;
  if (state === 'failed') return <Text style={styles.message}>Terjadi kesalahan saat memuat Info silakan coba lagi</Text>;
  const blocks = promotionInfo(settings);
  if (!blocks.length) return <Text style={styles.message}>Tidak ada info</Text>;
  const refresh = () => {
    setState('loading');
    void load();
  };
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      style={styles.list}
      contentContainerStyle={styles.blocks}
      refreshControl={<RefreshControl refreshing={false} onRefresh={refresh} />}
    >
      {blocks.map(({ heading, lines }) => (
        <View key={heading} style={styles.block}>
          <Text role="heading" style={styles.heading}>
            {heading}
          </Text>
          {lines.map((pieces, at) => (
            <Text key={at} style={styles.line}>
              {pieces.map((piece, place) =>
                typeof piece === 'string' ? (
                  piece
                ) : (
                  <Text key={place} style={styles.amount}>
                    {piece.amount}
                  </Text>
                ),
              )}
            </Text>
          ))}
        </View>
      ))}
    </ScrollView>
  );
};

const styles = StyleSheet.create({
  card: {
    alignSelf: 'center',
    width: '88%',
    maxWidth: 400,
    maxHeight: '80%',
    paddingBottom: 20,
    borderRadius: look.cardRadius,
    backgroundColor: look.white,
  },
  close: { alignSelf: 'flex-end', marginRight: 8 },
  wait: { flexGrow: 0, flexBasis: 'auto', padding: 24 },
  message: { ...font.body, padding: 24, textAlign: 'center', color: look.muted },
  list: { flexGrow: 0 },
  blocks: { gap: 18, paddingHorizontal: 20 },
  block: { gap: 6 },
  heading: font.strong,
  line: { ...font.body, lineHeight: 22 },
  amount: { fontWeight: 'bold', fontStyle: 'italic' },
});
