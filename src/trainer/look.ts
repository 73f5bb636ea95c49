/** Colours that say how an order stands: it will take place or has, it won't, somebody has to answer, it is being paid. */
export const standing = { good: 'green', bad: 'red', asked: '#FE9800', paying: '#30aaff' };

/** The providers' own colours. */
export const providers = { qris: '#000', ovo: '#4d3394', dana: '#1287e3', linkaja: '#e92024', gopay: '#00aa13' };
